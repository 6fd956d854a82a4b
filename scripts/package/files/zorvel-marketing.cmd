@set NODE_USE_SYSTEM_CA=1
@node "%~dp0dist\main\main.js" %* || pause
