#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/sound/Sound.h"
#include "game/records/Avatar.h"
#include "game/records/Battle.h"
#include "game/records/Vocabulary.h"

// What stands for a thing of the design vocabulary: its object template, its picture, its sound. The ID
// picks the table, the row names the path, and the package holds the rest. Whatever is missing gives none.
//
// Loaded resources are kept by the package itself, so asking again costs no more than a look into a map.

namespace game {

using TemplatePointer = std::shared_ptr<const Template>;
using SpritePointer = std::shared_ptr<const Sprite>;

class ResManager {
public:
    /// "Monster_Monster" for 30005. None for IDs that no table describes.
    static std::optional<std::string_view> GetTableName(int id);
    /// Whether the thing has a row in its table.
    static bool TableExists(int id);
    /// Where its resource lies; none without a row. Characters look different in battle, equipment on women.
    static std::optional<std::string> GetTablePath(int id, bool battle, bool male);

    static TemplatePointer GetBlueprint(int id, bool battle);
    static TemplatePointer GetLevelBlueprint(std::string_view path) { return Resources::Load<Template>(path); }
    static TemplatePointer GetSkillEffectBlueprint(AvatarWeaponType weapon);

    static SpritePointer GetSprite(int id, bool male);
    /// As sign-in days and system mail show it.
    static SpritePointer GetSignSprite(int id);
    static SpritePointer GetIllustrationMonsterSprite(std::string_view path) { return Resources::Load<Sprite>(path); }
    static SpritePointer GetDialogSprite(int imageID);

    enum PathType { PATH_STATUS_SPRITE, PATH_DIALOG_SPRITE, PATH_BAG_SPRITE, PATH_MESSAGE_SPRITE };
    static SpritePointer GetPortraitSprite(int portraitID, PathType type);

    static std::shared_ptr<const Sound> GetAudio(int id);

    /// Returns the buff that using the item gives, or none if it has no row, no `Usage` or a broken one.
    static std::optional<BuffInfo> GetBuffInfo(int id);
    static std::optional<BuffInfo> GetBuffInfo(EnumType type, int subType);
};

} // namespace game
