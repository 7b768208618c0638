// A scripted newcomer plays from the first training floor to floor 1 by reacting to what is on the screen, while the
// test restarts the game or adds stray taps. Whatever happens, the newcomer must arrive with all buttons.

#include "engine/base/Clock.h"
#include "engine/ui/Canvas.h"
#include "game/battle/BattleControl.h"
#include "game/battle/screens/UIBattle.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/MonsterControl.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/floor/RoomAgent.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/exploration/screens/guide/Spotlights.h"
#include "tests/core/StartedGame.h"

#include <glm/geometric.hpp>

#include <random>
#include <set>

namespace game {
namespace {

glm::vec2 PlaceOf(const Object& object) {
    return {object.Place().Position().x, object.Place().Position().z};
}

const Spotlight* ShownSpotlight() {
    return UIManager::Inst().newGuideuUI->ShownSpotlight();
}

/// Stray taps can end a guide early. It would start again at the next visit, which the newcomer doesn't make.
bool HasSeen(int stage, TutorialFlag flag) {
    return UIManager::Inst().CurrentGuideID == stage || GameProgressData::TutorialFinished(flag);
}

class Newcomer {
public:
    Newcomer(World& world, ErrorWatch& errors) : tour(world, errors) { TourSteps::AddAll(tour); }

    void MakeOneMove() {
        if (!UIManager::Inst().canvasGroup->takesInput) return tour.Frame();
        if (const Spotlight* spotlight = ShownSpotlight()) return Follow(*spotlight);
        if (tour.FindShown("Panel_StoryDialog") || tour.FindShown("Panel_StoryMessage")) return tour.Do("read");
        if (AnswerWindow()) return;
        RunningBattle() ? Fight() : StepToward(NextGoal());
    }

    /// Returns a description of the game's state, for a failure message.
    std::string Describe() const {
        std::string state = UIManager::Inst().canvasGroup->takesInput ? "" : "input is blocked; ";
        for (const std::string value : {"floor", "x", "z", "guide", "fighting"})
            state += value + ": " + tour.Check(value + " = ?") + "; ";
        return state;
    }

    Tour tour;
    /// Presses every target of a guide a second time, a tenth of a second later.
    bool tapsTwice = false;

private:
    void TapMiddleOf(const RectTransform& widget, bool twice = false) {
        const glm::vec2 middle = widget.ToScreen((glm::vec2(0.5f) - widget.Pivot()) * widget.Size());
        const std::string tap = Format("tap {0},{1}", middle.x, middle.y);
        tour.Do(tap);
        if (!twice) return;
        tour.Pass(0.1f);
        tour.Do(tap);
    }

    void Follow(const Spotlight& spotlight) {
        if (spotlight.ClosesOnTap())
            tour.Do("tap 640,715");
        else if (spotlight.WaitsForTarget())
            TapMiddleOf(*spotlight.Target(), tapsTwice);
        tour.Pass(0.4f);
    }

    bool AnswerWindow() {
        for (const char* path :
             {"Panel_DialogOK/ButtonOK", "Panel_DialogYesNo/ButtonYes", "Panel_Back/ButtonBack",
              "Panel_TipWithTextAndImage/ButtonOK", "Panel_BattleSettlement/Button_OK", "Panel_LevelUp/ButtonCancel",
              "Panel_DialogStrengthenRefine/ButtonStrengthen", "Panel_FloorSelect/Button0", "ButtonCloseBag",
              "ButtonCloseTalent", "ButtonCloseIntegrated", "Panel_Skills/ButtonClose", "Panel_Map/Close"}) {
            if (!tour.FindShown(path)) continue;
            tour.Pass(0.5f);
            // A guide may have started in the window.
            if (const Object* button = tour.FindShown(path); button && !ShownSpotlight())
                TapMiddleOf(*RectTransform::Of(button));
            return true;
        }
        return false;
    }

    /// Only punches, and is healed instead of shielding.
    void Fight() {
        tour.Do("hp 150");
        if (const Object* key = tour.FindShown("ButtonPunch")) TapMiddleOf(*RectTransform::Of(key));
        tour.Pass(0.2f);
    }

    void StepToward(glm::vec2 goal) {
        const glm::vec2 way = goal - PlaceOf(*TourPlayer().Owner());
        if (glm::length(way) < 0.1f) return tour.Pass(0.1f);
        const glm::vec2 pulled = glm::vec2(180, 170) + glm::normalize(way) * 90.0f;
        tour.Do("press 1 180,170");
        tour.Do(Format("move 1 {0},{1}", pulled.x, pulled.y));
        tour.Pass(0.08f);
        tour.Do("release 1");
    }

    glm::vec2 NextGoal() {
        const glm::vec2 here = PlaceOf(*TourPlayer().Owner());
        if (TourRole().curFloor == 0) return GoalInHall(here);
        // After a restart the player stands beside the monster, and only a new touch starts the fight again.
        const glm::vec2 distance(TourPlayer().effect == PropEffectType::Invincible ? 2 : 0, 0);
        for (const MonsterControl* monster : BattleManager::Instance().CurrRoom()->monsterList)
            if (monster) return PlaceOf(*monster->Owner()) - distance;
        constexpr float kRoomAndWall = 8.5f;
        const auto roomOf = [](glm::vec2 place) { return glm::floor((place - 0.25f) / kRoomAndWall); };
        const glm::vec2 room = roomOf(here), middle = room * kRoomAndWall + 4.5f;
        const bool knowsAltar = HasSeen(6, TutorialFlag::TF_GUIDE_PURIFYEQUPMENT);
        for (const char* name : {knowsAltar ? "Guidebox" : "PurifyAltar", "Elevator/Cabin"})
            if (const Object* thing = tour.FindShown(name); thing && roomOf(PlaceOf(*thing)) == room)
                return PlaceOf(*thing);

        // The way leads right, and on the second and third floor up from the third room and back to the left.
        const bool turnsUp = TourRole().curFloor != -1 && room == glm::vec2(2, 0);
        const glm::vec2 onward = turnsUp ? glm::vec2(0, 1) : glm::vec2(room.y == 0 ? 1 : -1, 0);
        const float offLine = std::abs(turnsUp ? here.x - middle.x : here.y - middle.y);
        return middle + onward * (offLine > 0.7f ? 2 : kRoomAndWall);
    }

    glm::vec2 GoalInHall(glm::vec2 here) {
        if (!GameProgressData::TutorialFinished(TutorialFlag::TF_LEVELUP)) return {21.5f, 5.5f};
        const bool visitsDealer = !HasSeen(7, TutorialFlag::TF_GUIDE_INTENSIFYEQUPMENT);
        const glm::vec2 goal = visitsDealer ? glm::vec2(6, 5.5f) : glm::vec2(13, 9);
        if (std::abs(here.x - goal.x) > 1) return {goal.x, 4};
        if (visitsDealer && tour.FindShown("ButtonInteract")) tour.Do("tap ButtonInteract");
        return goal;
    }
};

class NewcomerTest : public StartedGame {
protected:
    // Strikes are timed by the clock, which must follow the frames.
    NewcomerTest() { Clock::Hold(1'800'000'000); }
    ~NewcomerTest() override { Clock::Release(); }

    /// `interfere` is called before each of the newcomer's moves.
    void PlayToFloorOne(const std::string& profession, const std::function<void()>& interfere) {
        constexpr int kMostMoves = 20000;
        newcomer.emplace(*world, errors);
        newcomer->tour.Do("save newcomer; role 0 " + profession + " MALE");
        for (int moves = 0; TourRole().curFloor != 1; ++moves) {
            ASSERT_LT(moves, kMostMoves) << newcomer->Describe();
            interfere();
            newcomer->MakeOneMove();
        }
        Play(R"(pass 2
                expect guide = none
                expect tutorial TF_BATTLE_TUTORIAL_FINISHED
                expect shown Panel_Keys/ButtonRightTab
                expect shown Panel_Keys/ButtonTalent
                expect shown Panel_Keys/ButtonIntegrated
                expect shown Panel_Keys/ButtonSet)");
    }

    std::optional<Newcomer> newcomer;
};

TEST_F(NewcomerTest, DoubleTapsSkipNoStep) {
    std::set<std::string> targets;
    PlayToFloorOne("BALANCER", [&] {
        newcomer->tapsTwice = true;
        if (ShownSpotlight()) targets.insert(ShownSpotlight()->Target()->Owner()->name);
    });
    for (const char* target :
         {"WeaponGrid", "WeaponDetails", "SkillExhibition", "ImageBorder00(Clone)0", "ElementDetail", "TaskContent",
          "IconEnergy1", "PurifyEquipment", "BackList", "StrengthenName"})
        EXPECT_TRUE(targets.contains(target)) << target;
}

TEST_F(NewcomerTest, AGameThatStallsFinishesItsFights) {
    PlayToFloorOne("BALANCER", [&] {
        if (RunningBattle()) world->Frame(2);
    });
}

TEST_F(NewcomerTest, AHastyTapDoesNotCloseTheListThatTheLessonIsAbout) {
    Play(R"(save newcomer; floor -2
            read
            nomonsters
            fight 30072
            follow EnergySlotsGuide
            guide ButtonSkills
            tap ButtonSkills
            tap 1044,546
            guide SkillExhibition)");
}

class RestartTest : public NewcomerTest, public testing::WithParamInterface<std::set<int>> {};

TEST_P(RestartTest, ARestartAtAnyStepLeadsOn) {
    std::set<std::pair<int, std::string>> interrupted;
    std::set<int> stagesMet;
    PlayToFloorOne("BALANCER", [&] {
        if (!ShownSpotlight()) return;
        const int stage =
            RunningBattle() ? RunningBattle()->CurrentBattleStageGuideID : UIManager::Inst().CurrentGuideID;
        if (!GetParam().contains(stage)) return;
        if (!interrupted.emplace(stage, ShownSpotlight()->Target()->Owner()->name).second) return;
        stagesMet.insert(stage);
        Restart();
        newcomer.emplace(*world, errors);
        newcomer->tour.Do("login");
    });
    EXPECT_EQ(stagesMet, GetParam());
}

// After a restart in stage 10 its box is gone and the elevator leads on, past the hall. So it has a run of its own.
INSTANTIATE_TEST_SUITE_P(Stages, RestartTest,
                         testing::Values(std::set{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 11}, std::set{10}));

class StrayTapTest : public NewcomerTest, public testing::WithParamInterface<const char*> {};

TEST_P(StrayTapTest, StrayTapsLockNobodyIn) {
    std::minstd_rand random(GetParam()[0]);
    PlayToFloorOne(GetParam(), [&] {
        if (!ShownSpotlight() && !RunningBattle()) return;
        newcomer->tour.Do(Format("tap {0},{1}", random() % 1280, random() % 720));
    });
}

// The fastest and the slowest profession: the order of the rounds differs.
INSTANTIATE_TEST_SUITE_P(Professions, StrayTapTest, testing::Values("ATTACKER", "DEFENDER"));

} // namespace
} // namespace game
