#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "game/exploration/scene/objects/TipTriggers.h"
#include "game/social/TalentTree.h"

// The icons of the talent window and the areas that hold them. An area is one tree: a template in
// content/Blueprints/UI/Talents whose icons name their talent, their range of levels and their prerequisites.

namespace game {

/// The direction in which an icon lies from its base icon.
enum class IconPos : int { IP_LEFT, IP_LEFTUP, IP_LEFTDOWN, IP_RIGHT, IP_RIGHTUP, IP_RIGHTDOWN };
ENUM_NAMES(IconPos, IP_LEFT, IP_LEFTUP, IP_LEFTDOWN, IP_RIGHT, IP_RIGHTUP, IP_RIGHTDOWN)

class Talent2Icon final : public Component, public PointerHandler {
public:
    /// The text key of the title.
    std::string TitleTerm;
    /// The picture when awakened and when not.
    std::shared_ptr<const Sprite> IconLight, IconDark;
    std::vector<Ref<Talent2Icon>> Prerequisites;
    /// Whether a line is drawn to the prerequisite with the same index. A missing entry means no line.
    std::vector<bool> DrawLineFlags;

    Event<> clicked;

    /// Returns the icon as the rules see it.
    const TalentNode& Node();

    /// Shows the level and status that the role has in this icon's range.
    void Init(const RoleTalents& talents);
    /// Shows the same picture, level and status as another icon.
    void Mirror(const Talent2Icon& other);
    void SetIcons(std::shared_ptr<const Sprite> light, std::shared_ptr<const Sprite> dark);
    void SetSelected(bool selected);
    TalentIconStatus Status() const { return status; }
    /// Does nothing: Init sets the status.
    void UpdateStatus() {}

    /// Returns the icon that this one is placed relative to, or null.
    Talent2Icon* GetBaseIcon() const;
    /// Places the icon `IconDist` away from its base icon, which is placed first.
    void ResetPosition();

    bool Handles(PointerAction action) const override { return action == PointerAction::Click; }
    void Handle(PointerAction, const PointerEvent&) override { clicked.Raise(); }

    FIELDS(Talent2Icon, TitleTerm, IconLight, IconDark, Type, MinLevel, MaxLevel, Prerequisites, DrawLineFlags,
           IconAvailableLight, IconAvailableDark, BaseIcon, UsePrerequisiteIconAsBaseIcon, PrerequisiteIconIdx,
           IconDist, IconPosition, iconAvailable, iconDark, iconAwakened, iconLight, selectBorder, progressBar)

private:
    void SetStatus(TalentIconStatus value);

    TalentType Type = TalentType::TT_ENERGY;
    int MinLevel = 0;
    int MaxLevel = 5;
    /// The frame of an icon that can be awakened, and of one that can't yet.
    std::shared_ptr<const Sprite> IconAvailableLight, IconAvailableDark;

    Ref<Talent2Icon> BaseIcon;
    bool UsePrerequisiteIconAsBaseIcon = true;
    int PrerequisiteIconIdx = 0;
    float IconDist = 0;
    IconPos IconPosition = IconPos::IP_LEFT;

    Ref<Image> iconAvailable, iconDark, iconAwakened, iconLight, selectBorder, progressBar;

    TalentIconStatus status = TalentIconStatus::TIS_UNAVAILABLE;
    std::optional<TalentNode> node_;
};

class Talent2IconArea final : public Component {
public:
    /// Gathers the icons, places them and joins them with copies of the line. Replaces any earlier lines.
    void Build(const Object& line);
    const std::vector<Talent2Icon*>& Icons() const { return icons_; }

    /// Shows every icon as the role's talents stand. Icons of unknown talents are hidden.
    void Init(const RoleTalents& talents);
    int CanAwakeNum(const RoleTalents& talents) const;

    FIELDS(Talent2IconArea, BorderTop, BorderBottom, BorderLeft, BorderRight, openLineColor, closedLineColor)

private:
    struct Link {
        Graphic* line;
        Talent2Icon* prerequisite;
    };

    void ResetIconPositions();
    void MoveIconsAndResizePanel();
    void DeleteLines();
    void DrawLines(const Object& line);

    float BorderTop = 20, BorderBottom = 20, BorderLeft = 20, BorderRight = 380;
    /// The colour of a line whose prerequisite is full, and of one whose prerequisite isn't.
    Color openLineColor, closedLineColor;

    std::vector<Talent2Icon*> icons_;
    std::vector<Link> links_;
};

/// Makes the talent window show a tip with a picture when the icon beside it is awakened.
struct TalentTipTrigger final : Component, ITipTrigger {
    int tipID = -1;

    int GetTipID() const override { return tipID; }
    bool ShouldPopTip() const override { return true; }
    void SaveStatus() override {}

    FIELDS(TalentTipTrigger, tipID)
};

} // namespace game
