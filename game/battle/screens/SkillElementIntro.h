#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/items/BagItemDataInfo.h"

namespace game {

/// A skill of a weapon: the keys to press as a row of icons, and what its element can do.
class SkillElementIntro : public Component {
public:
    FIELDS(SkillElementIntro, keys, IntroText, A, B, unknownSprite)

    /// Of the player's own weapons it tells the chance, too. Of `unknown` skills only how long they are.
    void LoadData(const BagItemDataInfo::SkillDataInfo& data, bool IsMine, bool unknown);

private:
    /// An icon for each key that a skill can have.
    Ref<Object> keys;
    Ref<Text> IntroText;
    /// Punch, kick, and a key that is not told.
    std::shared_ptr<const Sprite> A, B, unknownSprite;
};

} // namespace game
