#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/sound/Sound.h"
#include "game/records/Avatar.h"
#include "game/records/Battle.h"
#include "game/records/Vocabulary.h"

// Finds the template, sprite or sound of a design ID. The ID selects the table, and its row names the resource path. A
// look-up returns null if the row or the resource is missing.
//
// Resources caches what is loaded, so a repeated call costs only a map look-up.

namespace game {

using TemplatePointer = std::shared_ptr<const Template>;
using SpritePointer = std::shared_ptr<const Sprite>;

class ResManager {
public:
    /// Returns "Monster_Monster" for 30005, or nothing for an ID that no table describes.
    static std::optional<std::string_view> GetTableName(int id);
    /// Returns whether the ID has a row in its table.
    static bool TableExists(int id);
    /// Returns the resource path, or nothing without a row. `battle` selects a character's form, `male` that of
    /// equipment.
    static std::optional<std::string> GetTablePath(int id, bool battle, bool male);

    static TemplatePointer GetBlueprint(int id, bool battle);
    static TemplatePointer GetLevelBlueprint(std::string_view path) { return Resources::Load<Template>(path); }
    static TemplatePointer GetSkillEffectBlueprint(AvatarWeaponType weapon);

    static SpritePointer GetSprite(int id, bool male);
    /// Returns the variant that sign-in days and system mail show.
    static SpritePointer GetSignSprite(int id);
    static SpritePointer GetIllustrationMonsterSprite(std::string_view path) { return Resources::Load<Sprite>(path); }
    static SpritePointer GetDialogSprite(int imageID);

    enum PathType { PATH_STATUS_SPRITE, PATH_DIALOG_SPRITE, PATH_BAG_SPRITE, PATH_MESSAGE_SPRITE };
    static SpritePointer GetPortraitSprite(int portraitID, PathType type);

    static std::shared_ptr<const Sound> GetAudio(int id);

    /// Returns the buff that using the item gives, or nothing if it has no row, no `Usage` or a broken one.
    static std::optional<BuffInfo> GetBuffInfo(int id);
    static std::optional<BuffInfo> GetBuffInfo(EnumType type, int subType);
};

} // namespace game
