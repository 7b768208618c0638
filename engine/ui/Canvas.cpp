/*
 * On creation, both kinds of canvas register with the world's Interface, which Get adds if it is
 * missing.
 */
#include "engine/ui/Canvas.h"

#include "engine/scene/World.h"
#include "engine/ui/Interface.h"
#include "engine/ui/RectTransform.h"

namespace engine {

void Canvas::OnCreated() {
    RectTransform::In(*Owner());
    GetWorld()->Get<Interface>().Add(*this);
}

void SortingCanvas::OnCreated() {
    RectTransform::In(*Owner());
    GetWorld()->Get<Interface>().Add(*this);
}

} // namespace engine
