#include "meta/blessings/VideoBuffSpine.h"

#include "engine/scene/Object.h"

void VideoBuffSpine::SetEnterAnimation() {
    GetObject().Get<Puppet>().Play("enter", PlayMode::Once, [this] { SetIdleAnimation(); });
}

void VideoBuffSpine::SetIdleAnimation() {
    GetObject().Get<Puppet>().Play("await");
}
