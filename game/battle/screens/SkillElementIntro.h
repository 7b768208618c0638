#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/items/BagItemDataInfo.h"

namespace game {

/// A skill of a weapon: the keys to press as a row of icons, and what its element can do.
class SkillElementIntro : public Component {
public:
    FIELDS(SkillElementIntro, keys, IntroText, A, B, unknownSprite)

    /// `IsMine` adds the role's chance of the element's buff. `unknown` hides everything but the number of keys.
    void LoadData(const BagItemDataInfo::SkillDataInfo& data, bool IsMine, bool unknown);

private:
    /// Has one child icon for each key that a skill can have.
    Ref<Object> keys;
    Ref<Text> IntroText;
    /// Punch, kick, and a hidden key.
    std::shared_ptr<const Sprite> A, B, unknownSprite;
};

} // namespace game
