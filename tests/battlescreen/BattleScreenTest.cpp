/*
 * Opens the panels of the battle screen directly, feeds them weapons, buffs, hits and items, and
 * compares what they show with the expected text, order or font. The fixture loads the hall and
 * hides its panels, so a test has to open what it wants to look at. Weapons and items go into the
 * current saved game, and this must happen before the panel that reads them is loaded or shown.
 * Countdowns and animations advance through the pass and wait commands given to Play.
 */
#include "engine/ui/RectTransform.h"
#include "game/battle/screens/ConjectureSD.h"
#include "game/battle/screens/HurtNumbers.h"
#include "game/battle/screens/OpponentPanels.h"
#include "game/battle/screens/SkillElementIntro.h"
#include "game/battle/screens/TipSkillControl.h"
#include "game/battle/screens/UIBattle.h"
#include "game/battle/screens/UIBuffIconsPanel.h"
#include "game/battle/screens/UIChipInBagPanel.h"
#include "game/battle/screens/UIDetail.h"
#include "game/battle/screens/UIPropBarPanel.h"
#include "tests/battlescreen/TimedGame.h"

#include <gmock/gmock.h>

// The panels of the battle screen by themselves, in the hall. KeysTest.cpp presses them in a fight.

namespace game {
namespace {

using enum BuffInfoName;
using testing::ElementsAre;

class BattleScreenTest : public TimedGame {
protected:
    BattleScreenTest() {
        Play("save hall");
        UIManager::Inst().HideAllUIPanels();
    }

    static UIBattle& Screen() { return *UIManager::Inst().BattleUI; }
    static GameProgressData& Saved() { return *GameProgressData::Instance(); }

    // The duration is the position counted from 1, because the size is read before the new buff
    // goes in: {Burn, Chaos} gets 1 and 2. The rounds shown on the icons therefore tell which
    // buffs are left.
    static BuffList Buffs(std::vector<BuffInfoName> names) {
        BuffList buffs;
        for (const BuffInfoName name : names)
            buffs.push_back(std::make_shared<BuffInfo>(BuffInfo{.Name = name, .Duration = int(buffs.size()) + 1}));
        return buffs;
    }

    // Changes the current role's weapon and energy in the saved game itself. Panels that are
    // already loaded have to be loaded again to follow.
    static void ArmWith(Quality quality, std::vector<SkillInfo> skills, int energy) {
        Saved().CurrentBag()->weapon->Q = quality;
        Saved().CurrentBag()->weapon->Skills = std::move(skills);
        Saved().CurrentRole()->maxEnergyCnt = energy;
    }

    /// One letter for each shown hint: p or k, as a capital while it is lit.
    static std::string Hints() {
        std::string hints;
        for (const TipImgControl* slot : Screen().tipSkillControl->Owner()->GetAllBelow<TipImgControl>()) {
            const Image& key = *slot->Owner()->Find("Key")->Get<Image>();
            // Comparing sprites works only as long as Load hands out the same sprite for the same
            // path. Any other picture reads as a kick.
            const char letter = key.sprite == Resources::Load<Sprite>("Sprites/Battle/Punch") ? 'p' : 'k';
            hints += key.color.a == 1 ? char(std::toupper(letter)) : letter;
        }
        return hints;
    }

    /// The item IDs on the bar, as the saved game has them. 0 is an empty slot.
    static std::vector<int> SavedBar() {
        std::vector<int> ids;
        for (const auto& entry : Saved().PropBarDatas) ids.push_back(entry ? entry->ID : 0);
        return ids;
    }
};

TEST_F(BattleScreenTest, HintsFollowTheKeysOfTheBestUnlockedSkillThatTheEnergyPaysFor) {
    // Skill 101 is punch punch kick; 107 is punch kick kick punch punch kick. "." lets a countdown run out.
    struct Case {
        Quality quality;
        std::vector<SkillInfo> skills;
        int energy;
        std::string keys, hints;
    };
    // Quality limits which skills are open and energy which of them can be paid for: purple with
    // energy 6 hints at 107, with 5 it falls back to 101, and white stays with 101 even at 6. In
    // the second case "pk" lights the first two of six hints. A wrong first key empties the hints.
    // No skills, an unknown skill or a quality out of range must show nothing.
    const Case cases[] = {
        {Quality::Q_WHITE, {{101}, {107}}, 6, "", "ppk"},
        {Quality::Q_PURPLE, {{101}, {107}}, 6, "pk", "PKkppk"},
        {Quality::Q_PURPLE, {{101}, {107}}, 5, "ppk.k", "PPK"},
        {Quality::Q_WHITE, {{101}}, 4, "k", ""},
        {Quality::Q_WHITE, {{101}}, 4, "pkp", "ppk"},
        {Quality::Q_WHITE, {{101}}, 4, "p.p", "ppk"},
        {Quality::Q_WHITE, {{101}}, 3, "p", ""},
        {Quality::Q_WHITE, {}, 4, "p.", ""},
        {Quality(-7), {{101}}, 4, "p", ""},
        {Quality::Q_WHITE, {{99999}}, 4, "p.", ""},
    };
    for (const Case& test : cases) {
        ArmWith(test.quality, test.skills, test.energy);
        // Loading has to follow ArmWith, since it picks up the new weapon; the reset then drops
        // the progress of the case before.
        Screen().LoadSkillHints();
        Screen().ResetSkillHints();
        Screen().ShowTipSkillControl(true);
        for (const char key : test.keys) {
            // A dot sends no key and only lets time pass. The 0.8 seconds after a key keep a
            // sequence alive, while the 1.1 seconds of a dot end it.
            if (key != '.') Screen().TipImgShow(key == 'p' ? KeyType::KT_PUNCH : KeyType::KT_KICK);
            Screen().TipNextImg(float(Clock::RealTime()));
            Play(key == '.' ? "pass 1.1" : "pass 0.8");
        }
        EXPECT_EQ(Hints(), test.hints) << test.keys << " with energy " << test.energy;
    }
}

TEST_F(BattleScreenTest, ListsTheUnlockedSkillsAndExplainsTheChosenOne) {
    // Blue opens three of these four skills, so Skill3 must be missing. Skill 101 has three keys,
    // hence no Key4. Skill1 has no element, so the fire text of Skill0 must go when it is tapped,
    // and opening the list again must select Skill0 once more.
    ArmWith(Quality::Q_BLUE, {{101, Element::E_FIRE}, {103}, {105, Element::E_ICE}, {107}}, 4);
    Screen().ShowSkillsPanel(true);
    Play(R"(
        tap ButtonSkills
        pass 0.3
        expect shown Skill2/Key5
        expect gone Skill0/Key4
        expect gone Skill3
        expect text SkillIntro has 属性:火属性
        expect text SkillIntro has 概率:
        expect text SkillIntro has 对手
        tap Skill1
        expect text SkillIntro lacks 火
        tap Panel_Skills/ButtonClose
        tap ButtonSkills
        expect on Skill0)");
}

TEST_F(BattleScreenTest, ASkillWithoutElementDoesNotKeepTheLineOfTheLastWeapon) {
    auto& intro = *UIManager::Inst().UIRoot->GetBelow<SkillElementIntro>(true);
    const Text& line = *intro.Owner()->Find("Element")->Get<Text>();
    intro.LoadData({.element = Element::E_FIRE, .keys = {0, 1}}, false, false);
    EXPECT_EQ(line.text, "元素:火 buff:灼烧");
    // The same panel still holds the fire text from the first load, so the line has to be emptied,
    // not merely left alone.
    intro.LoadData({.element = Element::E_NONE, .keys = {0, 1}}, false, false);
    EXPECT_EQ(line.text, "");
}

TEST_F(BattleScreenTest, EveryBuffThatCanLastHasItsIcon) {
    const auto& catalogue = GlobalVariables::Instance().buffIcons;
    // Relies on the order of the enum: the buffs that need an icon come before Escape, and a name
    // added behind it is not checked here. contains comes first because at would throw for a
    // missing name.
    for (int name = 0; name < int(Escape); ++name)
        EXPECT_TRUE(catalogue.contains(BuffInfoName(name)) && catalogue.at(BuffInfoName(name)).BuffIcon)
            << EnumName(BuffInfoName(name));
}

TEST_F(BattleScreenTest, ClearingBuffIconsAlwaysReportsOnce) {
    struct Case {
        std::vector<int> indexes;
        bool isAtOnce;
        std::string roundsLeft;
    };
    // Indexes count from 0, so {1, 3} removes the icons with 2 and 4 rounds and leaves "1 3 5".
    // Having nothing to remove, through an empty list or indexes out of range, must still report,
    // and without the wait for an animation.
    const Case cases[] = {{{1, 3}, false, "1 3 5"}, {{}, true, "1 2 3 4 5"}, {{40, -1}, true, "1 2 3 4 5"}};
    Screen().ShowBuffIcons(BattleRoleType::Player);
    for (const Case& test : cases) {
        Screen().UpdateWithBuffInfos(BattleRoleType::Player, Buffs({Burn, Chaos, Escape, Forget, Wind}));
        int reports = 0;
        Screen().ClearBuffIcons(BattleRoleType::Player, test.indexes, [&] { ++reports; });
        // A real removal has not reported after 0.6 seconds but has after 0.9. The second count
        // also shows that an early report isn't repeated.
        Play("pass 0.6");
        EXPECT_EQ(reports, test.isAtOnce ? 1 : 0);
        Play("pass 0.3\nexpect text PlayerBuff = " + test.roundsLeft);
        EXPECT_EQ(reports, 1);
    }
    // The last case removed nothing, yet Escape is absent: its icon was shown with 3 rounds, but
    // it is not kept in this list.
    EXPECT_THAT(Screen().PlayerBuff->CurrentBuffInfoList, ElementsAre(Burn, Chaos, Forget, Wind));
}

TEST_F(BattleScreenTest, AHatersSloganStaysInItsBubble) {
    // Combines a huge size tag, 5000 line breaks and 5000 wide letters, so the height has to hold
    // against both forced and wrapped lines.
    Screen().LoadSlogn("<size=300>" + std::string(5000, '\n') + std::string(5000, 'W'));
    const Object& bubble = *Screen().MonsterSlognPanel->Owner()->Find("Bubble");
    EXPECT_LT(RectTransform::Of(&bubble)->Size().y, 220);
}

TEST_F(BattleScreenTest, NumbersSayHowTheHitWasTaken) {
    using enum HurtType;
    struct Case {
        int hurt;
        HurtType type;
        Element element;
        bool isCritical;
        std::string number, font, caption;
    };
    // A critical hit takes the Boom font even when the skill has an element, and fire changes the
    // font of a skill but not of a normal hit. The caption of a counterattack wins over the
    // critical one. Only a gain gets a plus sign; 0 stays bare.
    const Case cases[] = {
        {-38, HT_NORMAL, Element::E_FIRE, false, "-38", "Normal", ""},
        {0, HT_RIGHTSHIELD, Element::E_NONE, false, "0", "Normal", "挡住"},
        {-9, HT_BEATBACK, Element::E_NONE, true, "-9", "Boom", "反击！"},
        {-120, HT_SKILL, Element::E_FIRE, false, "-120", "Fire", ""},
        {-120, HT_SKILL, Element::E_FIRE, true, "-120", "Boom", "暴击！"},
        {30, HT_NORMAL, Element::E_CURE, false, "+30", "Cure", ""},
    };
    UIManager& ui = UIManager::Inst();
    for (const Case& test : cases) {
        ui.PopHurtText({}, test.hurt, BattleRoleType::Monster, test.type, test.element,
                       HurtText_ValueType(test.isCritical));
        const Object& number = *ui.UIRoot->GetBelow<UIHurtText>()->Owner();
        EXPECT_EQ(number.FindDeep("Text")->Get<Text>()->text, test.number);
        EXPECT_EQ(number.FindDeep("Text")->Get<Text>()->font, Resources::Load<Font>("Fonts/Hurt" + test.font));
        EXPECT_EQ(number.FindDeep("Caption")->Get<Text>()->text, test.caption);
        // Lets the number finish before the next hit, so that the lookup above can't find the old
        // one.
        Play("pass 2.1");
    }
    // Six hits leave one object, so finished numbers don't pile up.
    EXPECT_EQ(ui.UIRoot->GetAllBelow<UIHurtText>(true).size(), 1u);
}

TEST_F(BattleScreenTest, TheWheelTakesOneBetAndReportsAfterItsSpin) {
    // A result of 1 lets the single bet win and 0 the double bet.
    const std::tuple<int, std::string, std::string> cases[] = {
        {1, "SingleBtn", "right"}, {0, "SingleBtn", "wrong"}, {0, "DoubleBtn", "right"}, {1, "DoubleBtn", "wrong"}};
    for (const auto& [result, bet, expected] : cases) {
        // Both callbacks append, so a second report would show as "rightright" or "rightwrong"
        // instead of being overwritten.
        std::string outcome;
        Screen().ShowGuessWheel([&] { outcome += "right"; }, [&] { outcome += "wrong"; }, result);
        // Both buttons are tapped again after the bet, and these taps must change nothing. One
        // second later the wheel must still be silent.
        Play("pass 0.3\ntap " + bet + "\ntap SingleBtn\ntap DoubleBtn\npass 1");
        EXPECT_EQ(outcome, "");
        Play("wait gone Backdrop\npass 1");
        EXPECT_EQ(outcome, expected);
    }
}

TEST_F(BattleScreenTest, DetailsListTwelveBuffsAndOnlyAMonstersReactions) {
    UIDetail& detail = *UIManager::Inst().DetailUI;
    // Thirteen buffs are one more than the panel lists. The reactions that aren't given read as
    // normal.
    detail.LoadBuffDetail(std::vector(13, Burn), {.Ice = ElementCounterType::Absorb, .Wind = ElementCounterType::Weak});
    EXPECT_EQ(detail.Owner()->GetAllBelow<BuffDetailIntro>().size(), 12u);
    Play("expect text ElementDetail = 正常 弱 吸收 正常");
    // Without reactions the element line has to vanish, and the one new buff must replace the
    // twelve old entries.
    detail.LoadBuffDetail({Chaos});
    Play(R"(
        pass 0.3
        expect text BuffDetail has 混乱
        expect text BuffDetail lacks 灼烧
        expect gone ElementDetail
        expect gone NextBehiver
        tap ButtonCloseDetail
        wait gone FighterDetails)");
}

TEST_F(BattleScreenTest, DragsArrangeTheItemBar) {
    // The first four kinds take the slots, which leaves 65002 and 65003 for the list.
    Play("item 60002 2\nitem 60001 1\nitem 65000 1\nitem 65001 1\nitem 65003 1\nitem 65002 1");
    Screen().ShowPropBarPanel(true);
    Play("tap ButtonItems\npass 0.3");
    const std::string cell = "ImageBorder00(Clone)";
    // The drags build on each other, so their order matters. The bar starts as 60002, 60001,
    // 65000, 65001, and the first drag swaps slots 1 and 3. Dropping a slot on an empty list cell
    // or on TextName clears it, while a drop at 1000,500 changes nothing. Dragging an empty slot
    // onto a full one swaps them, but an empty list cell leaves the slot as it is.
    const std::pair<std::string, std::vector<int>> drags[] = {
        {"ImageBorder1 ImageBorder3", {65000, 60001, 60002, 65001}},
        {cell + "0 ImageBorder2", {65000, 65002, 60002, 65001}},
        // The medicine that was replaced is listed again, before the mushroom.
        {cell + "0 ImageBorder4", {65000, 65002, 60002, 60001}},
        {"ImageBorder1 " + cell + "9", {0, 65002, 60002, 60001}},
        {"ImageBorder4 TextName", {0, 65002, 60002, 0}},
        {"ImageBorder1 ImageBorder2", {65002, 0, 60002, 0}},
        {cell + "9 ImageBorder1", {65002, 0, 60002, 0}},
        {cell + "0 " + cell + "1", {65002, 0, 60002, 0}},
        {"ImageBorder1 1000,500", {65002, 0, 60002, 0}},
    };
    for (const auto& [places, bar] : drags) {
        Play("drag " + places + "\nexpect gone DragImg");
        EXPECT_EQ(SavedBar(), bar) << places;
    }
    // Placing an item on the bar doesn't use it up: the slot shows the number owned.
    Play("expect text ImageBorder3 = 2\nexpect item 60002 = 2");
}

TEST_F(BattleScreenTest, TheItemListHasPagesAndTheBarSurvivesAnOddSave) {
    Saved().CurrentBag()->tabs.resize(2);
    for (int id = 65000; id < 65025; ++id) Play("item " + ToText(id) + " 1");
    // Set after the items are added, because new kinds would otherwise take the free slots and
    // leave the list. Only two entries are given: 60000 must be dropped, the one with the unknown
    // type 99 kept, and the bar filled up to four slots.
    Saved().PropBarDatas = {PropBarData{int(EnumType::Medicine), 0, 60000}, PropBarData{99, 0, 50000}};
    Screen().ShowPropBarPanel(true);
    EXPECT_THAT(SavedBar(), ElementsAre(0, 50000, 0, 0));
    Play("tap ButtonItems\npass 0.3\nexpect gone ButtonPrevious\ntap ButtonNext\nexpect gone ButtonNext");
    // A page holds 24 items, so of the 25 only 65024 is left for the second one.
    EXPECT_EQ(Screen().propBarPanel->ItemList[0]->Data()->ID, 65024);
    EXPECT_EQ(Screen().propBarPanel->ItemList[1]->Data(), nullptr);
}

TEST_F(BattleScreenTest, ChipsAreListedByKindBehindAnEmptyCell) {
    // The two lots of 70001 share a cell, 99 + 5 = 104, and come before 70003 although that was
    // added first.
    Play("item 70003 1\nitem 70001 99\nitem 70001 5");
    UIManager::Inst().ShowChipInBagPanel(true);
    Play(R"(
        pass 0.3
        expect text ImageBorder01 = 104
        tap ImageBorder01
        tap ImageBorder02
        expect gone ImageBorder01/ImageSelectedBorder
        expect shown ImageBorder02/ImageSelectedBorder)");
    const Object& window = *UIManager::Inst().chipInBagPanel->Owner();
    const BagItemData& chosen = *window.FindDeep("ImageBorder02")->Get<UIChipGrid>()->Data();
    EXPECT_EQ(chosen.ID, 70003);
    EXPECT_EQ(window.FindDeep("TextName")->Get<Text>()->text, chosen.name);
}

} // namespace
} // namespace game
