/*
 * Registers the interface's component types, so that templates can name them. The panels come from
 * the list in Panels.inc, and the elements that are added by hand follow it.
 */
#include "game/core/ui/Components.h"

#include "engine/scene/ComponentType.h"
#include "game/LaterWindows.h"
#include "game/characters/screens/UIRegister.h"
#include "game/core/ui/Bubbles.h"
#include "game/core/ui/Dialogs.h"
#include "game/core/ui/HurtNumbers.h"
#include "game/core/ui/LocalizationText.h"
#include "game/core/ui/Notices.h"
#include "game/core/ui/UIBack.h"
#include "game/core/ui/UILoadingPanel.h"
#include "game/exploration/screens/ItemDetails.h"
#include "game/exploration/screens/SkillElementIntro.h"
#include "game/exploration/screens/UIBagGrid.h"
#include "game/exploration/screens/UIExpPanel.h"
#include "game/exploration/screens/UIFloorSelectPanel.h"
#include "game/exploration/screens/UIItemInfoPanel.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "game/exploration/screens/UIKeysPanel.h"
#include "game/exploration/screens/UILevelUpPanel.h"
#include "game/exploration/screens/UIMapPanel.h"
#include "game/exploration/screens/UIPlayerBattleStatusPanel.h"
#include "game/net/screens/StartNotices.h"
#include "game/net/screens/UIAboutPanel.h"
#include "game/net/screens/UIFeedbackPanel.h"
#include "game/net/screens/UIReconnectPanel.h"
#include "game/net/screens/UIRegisterOrLoginPanel.h"

namespace game {

void AddInterfaceComponents() {
// Turns each PANEL entry of the list into one registration. Only the class matters here; the field
// and the path are ignored. The macro has to be defined before the include, which expands it.
#define PANEL(Class, field, path) ComponentTypes::Add<Class>();
#include "game/core/ui/Panels.inc"
    // A type without an entry in Panels.inc needs its own line here, unless its source file
    // registers it, as UISwitchBar.cpp does with REGISTER_COMPONENTS.
    ComponentTypes::Add<LocalizationText>();
    ComponentTypes::Add<UIFloatTipPanel>();
    ComponentTypes::Add<BackUI>();
    ComponentTypes::Add<UIHurtText>();
    ComponentTypes::Add<UIHealText>();
    ComponentTypes::Add<LeadDialogPanel>();
    ComponentTypes::Add<UIHoloGraphicDialogPanel>();
    ComponentTypes::Add<UIHoloGraphicInfoPanel>();
    ComponentTypes::Add<ItemDetails>();
    ComponentTypes::Add<SkillElementIntro>();
    ComponentTypes::Add<UIBagGrid>();
}

} // namespace game
