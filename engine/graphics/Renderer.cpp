/*
 * Keeps the world's list of renderers, which holds bare pointers, in step with what is shown.
 */
#include "engine/graphics/Renderer.h"

#include "engine/graphics/WorldRenderer.h"

namespace engine {

void Renderer::OnShown() {
    GetWorld()->Get<WorldRenderer>().renderers.Add(*this);
}
void Renderer::OnHidden() {
    GetWorld()->Get<WorldRenderer>().renderers.Remove(*this);
}

} // namespace engine
