#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/core/scene/GlobalVariables.h"

// The two popups that RacastManager opens when the player presses somebody: the element reactions of a monster on the
// floor, and the buffs, reactions and next move of a fighter. UIManager::DetailUI holds both.

namespace game {

/// The four words that say how a monster takes the elements. Both popups have such a block.
class ElementReactions final : public Component {
public:
    FIELDS(ElementReactions, WindElementAffect, IceElementAffect, FireElementAffect, ElectricElementAffect, normalColor,
           weakColor, resistantColor)

    /// Returns the word for a reaction, or an empty text for an unknown one.
    static std::string ConvertString(ElementCounterType Type);
    void LoadData(const ElementCounter& counter);

private:
    void Show(Text& text, ElementCounterType type) const;

    Ref<Text> WindElementAffect, IceElementAffect, FireElementAffect, ElectricElementAffect;
    Color normalColor, weakColor, resistantColor;
};

/// A popup that opens by playing the clip of its object at double speed and closes by playing it backwards. Its object
/// is hidden while it is closed.
class ScalingPopup : public Component {
public:
    bool IsOpen() const { return IsNeedClose; }
    void CloseAtOnce();

    void OnFrame(float seconds) override;

protected:
    void Open();
    void Close();

private:
    void Play(float speed);

    bool IsNeedClose = false;
};

class ElementDetail final : public ScalingPopup {
public:
    FIELDS(ElementDetail, reactions)

    void LoadData(const ElementCounter& counter);
    void ClosePanel() { Close(); }

private:
    Ref<ElementReactions> reactions;
};

/// One buff in the list of a BuffDetail.
class BuffDetailIntro final : public Component {
public:
    FIELDS(BuffDetailIntro, BuffNameText, BuffIntroText, BuffIcon)

    void LoadData(const GlobalVariables::BuffInfo& Data);

private:
    Ref<Text> BuffNameText, BuffIntroText;
    Ref<Image> BuffIcon;
};

class BuffDetail final : public ScalingPopup, public ClipListener {
public:
    /// Buffs beyond this many are not listed.
    static constexpr std::size_t kRowCount = 12;

    FIELDS(BuffDetail, buffDetailIntro, noBuffs, monsterSections, ElementIntro, Closebtn, MonsterNextBehiverText)

    /// Opens the popup for a monster: buffs, element reactions and next move.
    void LoadData(const std::vector<BuffInfoName>& BuffNameList, const ElementCounter& Data);
    /// Opens it for the player or a hater: buffs only.
    void LoadData(const std::vector<BuffInfoName>& BuffNameList);
    /// While the tutorial holds the popup open, the first call only releases it.
    void ClosePanel();

    void OnCreated() override;
    void OnLateFrame(float seconds) override;
    void OnClipEvent(std::string_view operation) override;

private:
    void Show(const std::vector<BuffInfoName>& buffs, bool isMonster);
    void ListBuffs(const std::vector<BuffInfoName>& buffs);
    void AnimationComplete();

    /// The template of a row.
    Ref<BuffDetailIntro> buffDetailIntro;
    std::vector<BuffDetailIntro*> buffDetailIntroList;
    /// Shown in place of an empty list.
    Ref<Object> noBuffs;
    /// Holds the element reactions and the next move.
    Ref<Object> monsterSections;
    Ref<ElementReactions> ElementIntro;
    Ref<Button> Closebtn;
    Ref<Text> MonsterNextBehiverText;
};

class UIDetail final : public Component {
public:
    Ref<ElementDetail> elementDetail;
    Ref<BuffDetail> buffDetail;

    FIELDS(UIDetail, elementDetail, buffDetail)

    void LoadElementDetail(const ElementCounter& counter) { elementDetail->LoadData(counter); }
    /// Closes the element popup.
    void InitElementDetail() { elementDetail->ClosePanel(); }
    void LoadBuffDetail(const std::vector<BuffInfoName>& buffs) { buffDetail->LoadData(buffs); }
    void LoadBuffDetail(const std::vector<BuffInfoName>& buffs, const ElementCounter& counter) {
        buffDetail->LoadData(buffs, counter);
    }
    /// Closes the buff popup.
    void InitBuffDetail() { buffDetail->ClosePanel(); }
};

} // namespace game
