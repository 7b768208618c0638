// Precompiled for world components and windows.

#include "cmake/precompiled/Rules.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/RigPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
