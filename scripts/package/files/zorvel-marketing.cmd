@node "%~dp0dist\main\main.js" %* || pause
