/*
 * Lays out a talent tree from icons that are placed relative to each other, and shows the player's
 * progress on it. Build must come first: it collects the icons, positions them, fits the area
 * around them and draws the lines to their prerequisites. Init then sets icon states and line
 * colours from the talents, and can be repeated without a new layout.
 */
#include "game/social/screens/Talent2Icon.h"

#include "engine/scene/World.h"
#include "engine/ui/Line.h"
#include "engine/ui/RectTransform.h"

#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(Talent2Icon, Talent2IconArea, TalentTipTrigger)

static RectTransform& RectOf(const Component& component) {
    return *RectTransform::Of(component.Owner());
}

// Icons

const TalentNode& Talent2Icon::Node() {
    // Built once and kept, with pointers to the nodes inside the prerequisite icons. Those icons
    // must therefore stay alive, and a later change of Type or the levels doesn't reach the node.
    if (node_) return *node_;
    node_ = TalentNode{Type, MinLevel, MaxLevel, {}};
    for (Talent2Icon* prerequisite : Prerequisites) node_->Prerequisites.push_back(&prerequisite->Node());
    return *node_;
}

void Talent2Icon::Init(const RoleTalents& talents) {
    SetIcons(IconLight, IconDark);
    SetStatus(talents.Status(Node()));
    // Level 13 between 10 and 15 fills 3/5 of the bar. MaxLevel must be above MinLevel, or this
    // divides by zero.
    progressBar->fillAmount = float(talents.Level(Node()) - MinLevel) / float(MaxLevel - MinLevel);
}

void Talent2Icon::Mirror(const Talent2Icon& other) {
    SetIcons(other.IconLight, other.IconDark);
    // Copies the state that the other icon shows, so that one must have been initialised before.
    SetStatus(other.status);
    progressBar->fillAmount = other.progressBar->fillAmount;
}

void Talent2Icon::SetIcons(std::shared_ptr<const Sprite> light, std::shared_ptr<const Sprite> dark) {
    iconLight->sprite = std::move(light);
    iconDark->sprite = std::move(dark);
}

void Talent2Icon::SetStatus(TalentIconStatus value) {
    status = value;
    const bool isAwakened = status == TalentIconStatus::TIS_AWAKEN;
    const bool isAvailable = status == TalentIconStatus::TIS_AVAILABLE;
    iconAwakened->Owner()->SetActive(isAwakened);
    // Serves both states before awakening; the sprite chosen below tells them apart.
    iconAvailable->Owner()->SetActive(!isAwakened);
    iconAvailable->sprite = isAvailable ? IconAvailableLight : IconAvailableDark;
    iconDark->color.a = isAvailable ? 1 : 0.55f;
}

void Talent2Icon::SetSelected(bool selected) {
    selectBorder->Owner()->SetActive(selected);
}

Talent2Icon* Talent2Icon::GetBaseIcon() const {
    const bool hasPrerequisite = PrerequisiteIconIdx >= 0 && PrerequisiteIconIdx < int(Prerequisites.size());
    // An index outside the list falls back to BaseIcon. If that is null too, the icon is a root
    // and keeps its position.
    return UsePrerequisiteIconAsBaseIcon && hasPrerequisite ? Prerequisites[PrerequisiteIconIdx] : BaseIcon;
}

void Talent2Icon::ResetPosition() {
    // Counter-clockwise from the positive x axis, in the order of IconPos.
    constexpr float kDegrees[] = {180, 120, 240, 0, 60, 300};
    Talent2Icon* base = GetBaseIcon();
    if (!base) return;
    // The base is placed first, up to the root, so the icons can be reset in any order. The chain
    // of bases must end: a loop would recurse forever.
    base->ResetPosition();
    const std::size_t direction = std::size_t(IconPosition);
    const float angle = glm::radians(direction < std::size(kDegrees) ? kDegrees[direction] : 0);
    // At 240 degrees and a distance of 100 the offset is about (-50, -87), to the lower left of
    // the base.
    const glm::vec2 offset = IconDist * glm::vec2(std::cos(angle), std::sin(angle));
    RectOf(*this).SetAnchoredPosition(RectOf(*base).AnchoredPosition() + offset);
}

// Areas

void Talent2IconArea::Build(const Object& line) {
    icons_ = Owner()->GetAllBelow<Talent2Icon>(true);
    // MoveIconsAndResizePanel starts from the first icon, so an empty area must stop here.
    if (icons_.empty()) return;
    ResetIconPositions();
    MoveIconsAndResizePanel();
    DeleteLines();
    // Lines copy the positions of their icons, so they are drawn after the last move.
    DrawLines(line);
}

void Talent2IconArea::ResetIconPositions() {
    for (Talent2Icon* icon : icons_) icon->ResetPosition();
}

void Talent2IconArea::DeleteLines() {
    // Emptying links_ along the way leaves no link to a destroyed line for Init to colour.
    for (const Link& link : std::exchange(links_, {})) link.line->Owner()->Destroy();
}

/// Icons are anchored at the middle of the area, so the tree is centred on it.
void Talent2IconArea::MoveIconsAndResizePanel() {
    constexpr float kIconRadius = 60;
    glm::vec2 lower = RectOf(*icons_.front()).AnchoredPosition(), upper = lower;
    for (const Talent2Icon* icon : icons_) {
        lower = glm::min(lower, RectOf(*icon).AnchoredPosition());
        upper = glm::max(upper, RectOf(*icon).AnchoredPosition());
    }
    // Positions are icon centres, hence the added radius. For centres at x 0 and 200 with borders
    // of 20 left and 40 right, the bounds are -80 and 300. The area becomes 380 wide and the icons
    // move by -110, to -110 and 90.
    lower -= glm::vec2(BorderLeft, BorderBottom) + kIconRadius;
    upper += glm::vec2(BorderRight, BorderTop) + kIconRadius;
    for (const Talent2Icon* icon : icons_)
        RectOf(*icon).SetAnchoredPosition(RectOf(*icon).AnchoredPosition() - (lower + upper) / 2.0f);
    RectOf(*this).SetSize(upper - lower);
}

void Talent2IconArea::DrawLines(const Object& line) {
    for (const Talent2Icon* icon : icons_) {
        // A prerequisite without a flag of its own gets no line.
        const std::size_t count = std::min(icon->Prerequisites.size(), icon->DrawLineFlags.size());
        for (std::size_t i = 0; i < count; ++i) {
            if (!icon->DrawLineFlags[i]) continue;
            Line& drawn = *GetWorld()->Instance(line, Owner()).Get<Line>();
            // Puts the line behind the icons, which are siblings further on.
            drawn.Owner()->SetFirstSibling();
            drawn.Owner()->SetActive(true);
            drawn.from = RectOf(*icon).AnchoredPosition();
            drawn.to = RectOf(*icon->Prerequisites[i]).AnchoredPosition();
            links_.push_back({&drawn, icon->Prerequisites[i]});
        }
    }
}

void Talent2IconArea::Init(const RoleTalents& talents) {
    for (Talent2Icon* icon : icons_) {
        icon->Owner()->SetActive(talents.Has(icon->Node().Type));
        icon->Init(talents);
    }
    // The colour depends on the prerequisite alone: a line opens when that talent is full, whether
    // or not the icon it leads to is awakened.
    for (const auto& [line, prerequisite] : links_)
        line->color = talents.IsFull(prerequisite->Node()) ? openLineColor : closedLineColor;
}

int Talent2IconArea::CanAwakeNum(const RoleTalents& talents) const {
    // Asks the talents rather than the icons' status, so it needs Build but not Init.
    return int(std::ranges::count_if(icons_, [&](Talent2Icon* icon) { return talents.CanAwaken(icon->Node()); }));
}

} // namespace game
