/*
 * Makes five component types known to ComponentTypes; AddNetComponents has to run before a
 * template that names one of them is used.
 */
#include "game/net/screens/Components.h"

#include "engine/scene/ComponentType.h"
#include "game/net/screens/LoggerMono.h"
#include "game/net/screens/NetMgr.h"
#include "game/net/screens/SharePanel.h"

namespace game {

void AddNetComponents() {
    ComponentTypes::Add<LoggerMono>();
    ComponentTypes::Add<NetMgr>();
    ComponentTypes::Add<ShareManager>();
    ComponentTypes::Add<ShareStaticControl>();
    ComponentTypes::Add<ShareDynamicControl>();
}

} // namespace game
