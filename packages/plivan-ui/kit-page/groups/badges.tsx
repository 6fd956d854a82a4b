import { AiMark } from '../../src/kit/look/ai-mark.tsx'
import { Avatar } from '../../src/kit/look/avatar.tsx'
import { Badge } from '../../src/kit/look/badge.tsx'
import { Icon } from '../../src/kit/look/icon.tsx'
import { ProductIcon, SocialMark } from '../../src/kit/look/marks.tsx'
import { TONES } from '../../src/kit/look/tones.ts'
import { StatusDot } from '../../src/kit/progress/status-dot.tsx'
import { TileIcon } from '../../src/kit/tiles/tile-icon.tsx'
import { picture } from '../media.ts'
import { Row, Specimen, State } from '../specimen.tsx'

const NETWORKS = ['instagram', 'facebook', 'tiktok'] as const

export const BadgesGroup = () => (
  <>
    <Specimen title="Tones" uses="Badge, StatusDot, AiMark, TileIcon" span={8}>
      <Row>
        {TONES.map((tone) => (
          <Badge key={tone} tone={tone}>
            {tone}
          </Badge>
        ))}
      </Row>
      <Row>
        {TONES.map((tone) => (
          <Badge key={tone} tone={tone} shape="pill">
            {tone}
          </Badge>
        ))}
      </Row>
      <Row>
        {TONES.map((tone) => (
          <TileIcon key={tone} tone={tone} size={32}>
            <Icon name="tag" />
          </TileIcon>
        ))}
      </Row>
      <Row>
        {TONES.map((tone) => (
          <AiMark key={tone} tone={tone} />
        ))}
        {TONES.map((tone) => (
          <StatusDot key={tone} tone={tone} />
        ))}
        <StatusDot tone="green" live label="Running" />
      </Row>
    </Specimen>
    <Specimen title="People and marks" uses="Avatar, SocialMark, ProductIcon" span={4}>
      <Row>
        <State name="sm">
          <Avatar name="Mara Klein" size="sm" />
        </State>
        <State name="md">
          <Avatar name="Mara Klein" />
        </State>
        <State name="rail">
          <Avatar name="Mara Klein" size="rail" />
        </State>
        <State name="picture">
          <Avatar name="Fern & Ember" src={picture('products/potted-fern', '').url} />
        </State>
      </Row>
      <Row>
        {NETWORKS.map((name) => (
          <SocialMark key={name} name={name} title={name} />
        ))}
        {NETWORKS.map((name) => (
          <SocialMark key={name} name={name} size={20} />
        ))}
        <ProductIcon size={40} />
        <ProductIcon size={30} />
      </Row>
      <Row className="rounded-md bg-linear-to-r from-[#2b3140] to-[#66738c] p-3">
        <Badge tone="overlay">0:15</Badge>
        <Badge tone="overlay" shape="pill">
          v2
        </Badge>
      </Row>
    </Specimen>
  </>
)
