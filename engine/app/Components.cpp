/*
 * Enters the engine's component classes, from interface and graphics to motion, contacts and
 * sound, into the ComponentTypes registry, which has to happen before a template that names one of
 * them is read.
 */
#include "engine/app/Components.h"

#include "engine/contacts/Collider.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/FigureRenderer.h"
#include "engine/graphics/Lamp.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/RigPlayer.h"
#include "engine/scene/Object.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/InterfaceComponents.h"

namespace engine {

void AddEngineComponents() {
    AddInterfaceComponents();
    ComponentTypes::Add<Camera, Lamp, MeshRenderer, FigureRenderer, SpriteRenderer>();
    ComponentTypes::Add<ClipPlayer, RigPlayer>();
    ComponentTypes::Add<BoxCollider, CircleCollider, Body>();
    ComponentTypes::Add<SoundSource>();
}

} // namespace engine
