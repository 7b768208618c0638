/*
 * Fills a tip window from a table row and hides it when its button is pressed. InitWithID writes
 * the widgets but doesn't activate the window, so showing it is the caller's part.
 */
#include "game/exploration/screens/UITipWithTextAndImagePanel.h"

#include "engine/base/Log.h"
#include "engine/base/ReplaceAll.h"
#include "engine/scene/Object.h"
#include "game/designdata/rows/TutorialRows.h"

namespace game {

REGISTER_COMPONENTS(UITipWithTextAndImagePanel)

static std::shared_ptr<const Sprite> FirstSprite(const std::string& paths) {
    // Tries the paths in order and skips empty parts, as in "a||b", and paths that don't load.
    for (const std::string& path : Split(paths, '|'))
        if (auto sprite = path.empty() ? nullptr : Resources::Load<Sprite>(path)) return sprite;
    return nullptr;
}

void UITipWithTextAndImagePanel::OnCreated() {
    OKButton->clicked.Add([this] { OnOKButtonClick(); });
}

void UITipWithTextAndImagePanel::OnOKButtonClick() {
    Owner()->SetActive(false);
}

void UITipWithTextAndImagePanel::InitWithID(int ID) {
    const Tutorial_TipUI* row = Tutorial_TipUI::GetData(ID);
    if (!row) {
        Log::Error("There is no tip {0}; add its row to Tutorial_TipUI", ID);
        return Owner()->SetActive(false);
    }
    titleText->text = row->Title;
    // The table spells a line break as a backslash and an n.
    tipText->text = ReplaceAll(row->Tip, "\\n", "\n");
    if (auto sprite = FirstSprite(row->Images)) tipImage->sprite = std::move(sprite);
}

} // namespace game
