/*
 * Checks the guides that lead a new player through the screens, mostly by playing them in a
 * started game with short scripts for Play. Scripts place the player, follow the targets and tap,
 * while some tests reach into UIManager or the game's progress between two scripts to bring about
 * a special state. The last two tests play nothing: they give small tables and tours to the checks
 * of the build and expect exactly one complaint, at a given line.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/compiler/GuideRules.h"
#include "game/compiler/TourRules.h"
#include "game/designdata/rows/TutorialRows.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/exploration/screens/UIKeysPanel.h"
#include "game/exploration/screens/guide/IntroPage.h"
#include "tests/core/StartedGame.h"

namespace game {
namespace {

class GuideTest : public StartedGame {
protected:
    // Expects the player to be on the first floor already, so the tests call EnterFirstFloor
    // before it.
    void StartBagGuide() {
        Play("place MandatoryGuideProp1");
        Play("guide ButtonRightTab");
    }
    void EnterFirstFloor() { Play("save newcomer\nread\nnomonsters"); }
};

TEST_F(GuideTest, RunsToItsEndTwiceAndThenStaysAway) {
    EnterFirstFloor();
    // Each run first clears the flag and moves the player away, so that stepping on the prop
    // starts the guide anew. The second run leaves the flag set, and the visit after the loop must
    // therefore start nothing.
    for (int run = 0; run < 2; ++run) {
        Play("tutorial TF_GUIDE_OPENBAG off\nplace 11,3");
        StartBagGuide();
        Play(R"(follow ButtonRightTab WeaponGrid WeaponDetails WeaponSkills ButtonDelete ButtonCloseBag
                expect tutorial TF_GUIDE_OPENBAG
                expect guide = none
                expect gone Panel_NewGuide/Page)");
    }
    Play("place 11,3\nplace MandatoryGuideProp1\npass 1\nexpect guide = none\nwalk 11,3");
}

TEST_F(GuideTest, TakesOnlyTheTapThatAStepWaitsFor) {
    EnterFirstFloor();
    StartBagGuide();
    // The place tapped here is not the button that the step waits for, so the guide stays where it
    // is.
    Play(R"(pass 2
            tap 640,700
            expect guide = ButtonRightTab
            follow ButtonRightTab WeaponGrid)");
    // An explanation can't be tapped away in its first second, even if input comes back early.
    UIManager::Inst().canvasGroup->takesInput = true;
    // The same tap is sent twice. The first comes at once and changes nothing; the second comes
    // after 1.5 seconds and leads on to the next step.
    Play(R"(tap 640,700
            expect guide = WeaponDetails
            pass 1.5
            tap 640,700
            expect guide = WeaponSkills)");
}

TEST_F(GuideTest, LetsThePlayerGoWhenItsTargetIsLost) {
    const std::pair<const char*, void (*)()> mishaps[] = {
        {"hidden", [] { UIManager::Inst().ShowKeysPanel(false); }},
        {"covered", [] { UIManager::Inst().ShowDialogOKPanel(true, "News"); }},
    };
    EnterFirstFloor();
    for (const auto& [name, happen] : mishaps) {
        SCOPED_TRACE(name);
        StartBagGuide();
        happen();
        // The tap after 1.1 seconds ends the guide, but its flag stays false, since the player
        // hasn't seen it all. This also lets the next mishap start the same guide again.
        Play("pass 1.1\ntap 640,700\npass 1\nexpect guide = none\nexpect tutorial TF_GUIDE_OPENBAG = false");
        // Undoes the mishap, then walks off to show that the player is free to move.
        UIManager::Inst().Show();
        Play("walk 11,3");
    }
}

TEST_F(GuideTest, TheLevelUpGuideWaitsForTheExperience) {
    // Arriving at x = 21.5 with the flag off isn't enough. The guide must still be absent there,
    // and turns up only after the script has given the experience.
    Play(R"(save hall; tutorial TF_LEVELUP off
            wait x = 21.5
            expect guide = none
            pass 0.5
            exp 45
            walk 13,4.5
            walk 6,4.5
            walk 6,5.5
            follow ButtonInteract)");
    // That was the arms dealer, who has no button for levels.
    Play(R"(expect guide = none
            pass 1
            expect gone Panel_NewGuide/Page
            tap Panel_DialogStrengthenRefine/ButtonStrengthen)");
}

TEST_F(GuideTest, TheEnergyPagesShowTheSubPageOfTheRolesProfession) {
    EnterFirstFloor();
    UIManager::Inst().keysPanel->Owner()->FindDeep("ButtonRightTab")->SetActive(true);
    NewGuideuUI& overlay = *UIManager::Inst().newGuideuUI;
    // Shows a step directly, without playing the guide up to it. The profession has to be set
    // first, because the step chooses its sub-page by it. After 2 seconds the overlay must have
    // given input back.
    const auto showEnergyStep = [&](int stepID, AvatarProfession profession) {
        GameProgressData::Instance()->CurrentRole()->profession = profession;
        overlay.ShowStep(*Tutorial_BattleGuide::GetData(stepID), *RectTransform::Of(world->Find("ButtonRightTab")));
        Play("pass 2");
        EXPECT_TRUE(UIManager::Inst().canvasGroup->takesInput);
    };
    // The professions follow each other without closing the overlay, so each check also proves
    // that the sub-page of the one before is put away. ALL has to show the Lucky page too.
    for (const int stepID : {912, 915}) {
        showEnergyStep(stepID, AvatarProfession::DEFENDER);
        Play("expect shown Panel_NewGuide/Defense\nexpect gone Panel_NewGuide/Balance");
        showEnergyStep(stepID, AvatarProfession::LUCKYDOG);
        Play("expect shown Panel_NewGuide/Lucky\nexpect gone Panel_NewGuide/Defense");
        showEnergyStep(stepID, AvatarProfession::ALL);
        Play("expect shown Panel_NewGuide/Lucky");
    }
}

TEST_F(GuideTest, TypesCharactersOneByOneAndTagsAtOnce) {
    Object& line = world->Create("Line");
    const Text& text = line.Add<Text>();
    TypewriterEffect& typewriter = line.Add<TypewriterEffect>();
    int finished = 0;
    typewriter.FinishShowText.Add([&] { ++finished; });
    // Four pieces: a character, a tag with all it encloses, another character, and a lone bracket
    // at the end. The bracket opens no tag and must not keep the effect from finishing.
    typewriter.StartEffect("按<color=red>出拳</color>键<");
    for (const char* shown : {"按", "按<color=red>出拳</color>", "按<color=red>出拳</color>键"}) {
        typewriter.OnFrame(1);
        EXPECT_EQ(text.text, shown);
    }
    // Three frames have shown three pieces, and the bracket is still to come. Of the two further
    // frames, one is more than the text needs, yet the end may be told only once.
    EXPECT_EQ(finished, 0);
    typewriter.OnFrame(1);
    typewriter.OnFrame(1);
    EXPECT_EQ(finished, 1);
}

TEST_F(GuideTest, TheBuildRefusesATargetThatNoTemplateHas) {
    const TextTable steps = ParseTextTable("Steps.tsv", "ID\tGuideTarget\n1\tBagCell(Clone)7\n2\tButtonPinch\n");
    Problems problems;
    CheckGuideTargets(steps, Resources::Package(), problems);
    ASSERT_EQ(problems.All().size(), 1u);
    EXPECT_TRUE(problems.All()[0].starts_with("Steps.tsv:3")) << problems.All()[0];
}

TEST_F(GuideTest, TheBuildRefusesATourThatExpectsAnUnknownNameToBeGone) {
    std::filesystem::create_directories(folder.Path() / "tours");
    // Only the last line is refused. The first names a copy of a known template, and the words
    // after # are not read as a path. MadeByCode is in no template, but the tour waits for it to
    // appear, so it may also wait for it to be gone, even with a number added.
    Files::Write("tours/a.tour", "expect gone Panel_Bag/BagCell(Clone)7 # gone fishing\n"
                                 "wait MadeByCode\nwait gone MadeByCode:2\n"
                                 "wait gone Panel_Bag/ButtonPinch\n");
    Problems problems;
    CheckTourPaths(folder.Path() / "tours", Resources::Package(), problems);
    ASSERT_EQ(problems.All().size(), 1u);
    EXPECT_TRUE(problems.All()[0].starts_with("tours/a.tour:4")) << problems.All()[0];
}

} // namespace
} // namespace game
