/*
 * Drives the player's figure by frame updates, joystick input and physics contacts. Touched
 * opponents go into `monsters` or `haters`, or into `waiting_` while the player is invincible,
 * from where OnContactStay releases them later. OnFrame advances the blinking and the hunger, then
 * starts the battle once IsFightDue finds a queued opponent and nothing in the way. A separate
 * trigger on the figure leads to props, tips and the guides that they start. `RunDirection` links
 * walking to fighting, since it tells whether the player pushes against a waiting monster.
 */
#include "game/exploration/scene/PlayerControl.h"

#include "engine/base/Log.h"
#include "engine/contacts/Collider.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/core/resources/ResManager.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/designdata/rows/PlayerRows.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/MonsterControl.h"
#include "game/exploration/scene/floor/RoomAgent.h"
#include "game/exploration/scene/objects/TipTriggers.h"
#include "game/exploration/scene/player/Death.h"
#include "game/exploration/scene/player/PickUp.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/exploration/screens/UIDialogManager.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "game/exploration/screens/UIKeysPanel.h"
#include "game/items/RoleStats.h"
#include "game/items/Talents.h"
#include "game/net/HaterMessages.h"
#include "game/net/ServerReply.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"
#include "game/social/scene/HaterControl.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(NormalPlayerControl)

namespace {

float HungerValue(std::string_view key) {
    const Hunger_Hunger* row = Hunger_Hunger::GetData(key);
    // A missing row counts as 0. For an interval that means that its timer is due on every frame.
    return row ? row->Value : 0;
}

template <class T> T* At(const std::vector<Ref<T>>& list, int index) {
    // `index` must not be negative. The result can be null within the list too, when the Ref there
    // is empty.
    return index < int(list.size()) ? list[index].Get() : nullptr;
}

} // namespace

void PlayerControl::Init() {
    characterType = CharacterType::Player;
    CharacterControl::Init();
    // The child is optional, but if it exists it must carry a Trigger, because the result of Get
    // is dereferenced unchecked.
    if (const Object* hands = Owner()->Find("Trigger")) {
        Trigger& reach = *hands->Get<Trigger>();
        reach.enterCallback = [this](Collider& other) { OnPlayerTriggerEnter(*other.Owner()); };
        reach.exitCallback = [this](Collider& other) { OnPlayerTriggerExit(*other.Owner()); };
    }
    if (avatarControl) {
        avatarControl->InitSkeleton();
        avatarControl->animationState->completed.Add(*this, [this](const auto& entry) { OnAnimComplete(entry.name); });
    }
    UpdateAnimation("idle");
    hunger_ = {HungerValue("HUNGER_DECREASE_INTERVAL"), HungerValue("HP_DECREASE_INTERVAL"),
               int(HungerValue("HUNGER_DECREASE_VALUE")), HungerValue("HP_DECREASE_VALUE")};
}

void PlayerControl::OnAnimComplete(const std::string& animation) {
    if (animation == "Stop") Idle();
}

void PlayerControl::EnableRendererAndLight(bool flag) {
    if (auto* renderer = Owner()->GetBelow<FigureRenderer>(true)) renderer->SetEnabled(flag);
    if (Object* light = Owner()->Find("PlayerSpotlight")) light->SetActive(flag);
}

void PlayerControl::OnFrame(float seconds) {
    Blink(seconds);
    DrainHunger(seconds);
    if (IsFightDue()) StartBattle();
}

void PlayerControl::BecomeInvincible() {
    effect = PropEffectType::Invincible;
    // A second call during the blinking starts the full duration again.
    invincibleTimer_ = 0;
    // OnContactStay compares this direction with the way to a monster, so a monster that is still
    // touched afterwards waits until Run sets a direction toward it.
    RunDirection = glm::vec2(0);
}

void PlayerControl::Blink(float seconds) {
    if (invincibleTimer_ >= INVINCIBLE_DURATION) return;
    invincibleTimer_ += seconds;
    const bool over = invincibleTimer_ >= INVINCIBLE_DURATION;
    if (over) effect = PropEffectType::Normal;
    // Odd intervals are pale: at 0.15 s the quotient 1.5 is cut to 1, so pale; at 0.25 s it is cut
    // to 2, so white. The frame that ends the period is never pale, which leaves the figure white.
    const bool pale = !over && int(invincibleTimer_ / INVINCIBLE_FLASH_INTERVAL) % 2 == 1;
    if (avatarControl) avatarControl->SetColor(pale ? Color_SemiTransparent : Color_White);
}

// Hunger

void PlayerControl::EnableHungerTimer(bool flag) {
    hungerShouldDecrease_ = flag && GameProgressData::TutorialFinished(TutorialFlag::TF_OPEN_HUNGRY);
    // Both counts restart on any call, so switching the timer on again also postpones the next
    // loss.
    hungerTimer_ = 0;
    hpTimer_ = 0;
}

void PlayerControl::DrainHunger(float seconds) {
    GameProgressData* savedGame = GameProgressData::Instance();
    RoleData* role = savedGame ? savedGame->CurrentRole() : nullptr;
    // An open window or floor 0 pauses the timers without resetting them; they go on from the same
    // count.
    if (!hungerShouldDecrease_ || !role || role->curFloor == 0 || UIManager::Inst().UIOpenCnt() > 0) return;
    // Hunger and health are never drained in the same frame: below 1 the health timer runs instead
    // of the hunger timer.
    if (role->hunger < 1) return Starve(seconds);

    hungerTimer_ += seconds;
    if (hungerTimer_ < hunger_.interval) return;
    // Time beyond the interval is dropped, so a long frame costs one step of hunger at most.
    hungerTimer_ = 0;
    const int most = TalentDataManager::Instance().GetValue(TalentType::TT_HUNGRY);
    // With a step of 3 and a limit of 100, 50 becomes 47, 2 becomes 0, and 120 is cut to 100. The
    // limit comes from a talent and takes effect here only when a step is due.
    role->hunger = std::max(0, std::min(role->hunger - hunger_.value, most));
}

void PlayerControl::Starve(float seconds) {
    hpTimer_ += seconds;
    if (hpTimer_ < hunger_.hpInterval) return;
    hpTimer_ = 0;
    HurtPlayer(hunger_.hpValue, false, 1);
}

// Walking

void PlayerControl::Run(const glm::vec2& dir, bool updateMovieClip) {
    // Keeps the direction as given, before walls bend it, so that OnContactStay sees where the
    // player wants to go and not where the figure slides.
    RunDirection = dir;
    if (updateMovieClip) BeginRunning();
    const glm::vec2 velocity = walls_.Slide(dir) * BattleManager::Instance().playerInfo.speed;
    // The second component of the flat direction becomes z; the figure gets no vertical speed.
    rigibody->velocity = {velocity.x, 0, velocity.y};
    // Without sideways movement the figure keeps facing the way it last faced.
    if (velocity.x != 0 && avatarControl) avatarControl->skeleton->FlipX = velocity.x > 0;
}

void PlayerControl::BeginRunning() {
    if (CurSequence == "run") return;
    BattleManager::Instance().PlayPlayerSFX(ResManager::GetAudio(EnumID::Audio_Move_ID), true);
    UpdateAnimation("run");
}

void PlayerControl::StopRunning() {
    if (CurSequence != "run") return;
    BattleManager::Instance().StopPlayerSFX();
    Idle();
}

void PlayerControl::SetIsInStory(bool isInStory) {
    // IsFightDue reads this flag. Opponents that are already queued stay queued during the story
    // and fight after it.
    isInStory_ = isInStory;
    RoomAgent* room = BattleManager::Instance().CurrRoom();
    if (isInStory && room) room->IdleAll();
}

// Props and tips that the player walks over

void PlayerControl::OnPlayerTriggerEnter(Object& other) {
    Log::Info("OnPlayerTriggerEnter:{0}", other.name);
    // A prop is handled before tips, so a tip trigger on the same object is not asked.
    if (other.Get<Prop>()) return OnPropTouched(other);

    ITipTrigger* tip = other.Get<ITipTrigger>();
    if (!tip || !tip->ShouldPopTip()) return;
    StopRunning();
    // A finger that stays on the joystick would walk the player on behind the tip.
    UIManager::Inst().josystickPanel->OnEndDrag();
    UIManager::Inst().ShowTipWithTextAndImagePanel(true, tip->GetTipID());
    // A tip that declined in ShouldPopTip has returned above, so its status is not saved.
    tip->SaveStatus();
}

/// Shows the button that a prop's guide explains and starts that guide, unless it is finished.
static void ShowGuide(int guide) {
    GameProgressData& savedGame = *GameProgressData::Instance();
    UIKeysPanel& keys = *UIManager::Inst().keysPanel;
    switch (guide) {
    case 9: {
        const TalentProgressData* talents = savedGame.FindTalents(savedGame.CurrentRoleIdx);
        const auto& costs = TalentDataManager::Instance().TalentDataDict().at(0).TalentPointNum;
        // Talent 0 must be in the table, and its cost list must not be empty. The guide waits
        // until the player can pay the first of these costs.
        if (GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_TALENT)) return;
        if (!talents || talents->TalentPoints < costs.front()) return;
        keys.ShowTalentButton(true);
        break;
    }
    case 8:
        if (GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_ACHIEVEMNT)) return;
        // Whoever has already finished achievement 1000 skips this guide: it is marked as finished
        // without being shown.
        if (std::ranges::count(savedGame.AchievementFlagData.FinishedAchievements, 1000)) {
            savedGame.TutorialFlagData[TutorialFlag::TF_GUIDE_ACHIEVEMNT] = true;
            return;
        }
        keys.ShowIntegratedButton(true);
        break;
    case 5:
        if (GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_OPENBAG)) return;
        keys.ShowBagButton(true);
        break;
    default:
        // Any other number, -1 included, leaves here and so never reaches LoadExploreNewGuide.
        return;
    }
    UIManager::Inst().LoadExploreNewGuide(guide);
}

/// Plays the prop's dialog, if it has one, and removes a prop that was taken if its row says so.
static void PlayDialogAndRemove(Object& thing, const Item_Item& row, bool taken) {
    // The dialog plays even if the prop was not taken; the removal below depends on it.
    UIDialogManager::StartDialogWhenExploring(row.DialogID);
    if (!taken || row.ShouldDelete != 1) return;
    thing.Destroy();
    // A row with OnlyOnce is recorded only when its prop is also removed, since the check above
    // returns first.
    if (row.OnlyOnce == 1) GameProgressData::Instance()->ViewedStoryIDs.push_back(row.ID);
}

void PlayerControl::OnPropTouched(Object& thing) {
    const Prop& prop = *thing.Get<Prop>();
    const Item_Item* row = Item_Item::GetData(prop.ID);
    if (!row) return;
    // Decided before the prop is processed, because `prop` belongs to an object that may be
    // destroyed below. After that, only this flag and the row are used.
    const bool showsTheWay = prop.ID == EnumID::Prop_PathFinding1_ID;
    if (row->MandatoryGuideID == -1 && !showsTheWay) StopRunning();

    const bool taken = ProcessProp(prop);
    // A tombstone gets neither the dialog nor the removal from here, whatever its row says.
    if (!thing.Get<TombStone>()) PlayDialogAndRemove(thing, *row, taken);
    ShowGuide(row->MandatoryGuideID);
    if (showsTheWay && !GameProgressData::TutorialFinished(TutorialFlag::TF_LEVELUP))
        UIManager::Inst().josystickPanel->LoadData();
}

// Contacts with monsters and haters

void PlayerControl::OnContactBegin(Collider&, Collider& other) {
    Object& object = *other.Owner();
    // A contact that `walls_` accepts ends here and serves only the sliding in Run.
    if (walls_.Add(object, Owner()->Place().Position())) return;
    // Looks among the parents too, since the touched collider may sit on a part of the box. This
    // comes before the check for invincibility, so a closed box reacts even while the player
    // blinks.
    IBox* box = object.GetInParents<IBox>();
    if (box && box->Closed()) {
        StopRunning();
        return ProcessBoxItems(*box);
    }
    if (effect != PropEffectType::Invincible) return QueueOpponent(object);
    // Whoever has arrived upon a hater doesn't run toward it, and may walk away through it.
    const glm::vec3 way = object.Place().Position() - Owner()->Place().Position();
    // With velocity (2, 0, 0), a hater at (-1, 0, 0) from the player gives -2 and is not noted,
    // while one at (1, 0, 0) gives 2 and is. A monster is noted in either case.
    if (glm::dot(rigibody->velocity, way) > 0 || object.Get<MonsterControl>()) waiting_.push_back(&object);
}

void PlayerControl::OnContactStay(Collider&, Collider& other) {
    Object& object = *other.Owner();
    if (effect == PropEffectType::Invincible) return;
    if (object.Get<MonsterControl>()) {
        // Whoever resumes the game beside a monster, or has just fought another opponent, must run against it first.
        const glm::vec3 way = object.Place().Position() - Owner()->Place().Position();
        const bool hasRunToIt = glm::dot(RunDirection, {way.x, way.z}) > 0;
        // The monster stays in `waiting_`, so the test is repeated while the contact lasts.
        if (!hasRunToIt || !monsters.empty() || !haters.empty()) return;
    }
    // Removing it first makes a touch count once. Opponents that were queued at the start of the
    // contact are not in `waiting_`, so they aren't queued again here.
    if (std::erase(waiting_, &object) > 0) QueueOpponent(object);
}

void PlayerControl::OnContactEnd(Collider&, Collider& other) {
    // An opponent that has already reached `monsters` or `haters` stays there, even if the player
    // has moved away before the fight begins.
    walls_.Remove(*other.Owner());
    std::erase(waiting_, other.Owner());
}

/// Asks the server, since a bounty can have expired by the time its hater is found. If it has, the hater leaves. If the
/// server doesn't answer, the hater stays, so that the player can try again.
static bool ConfirmBounty(HaterControl& hater) {
    IsRewardHaterTaskInValidTimeReqMessage request;
    request.TaskID = hater.haterTaskInfo->ID;
    const auto reply = AskServer(request);
    if (reply) return true;
    // Only ERR_DB_ERROR is taken to mean that the bounty is gone. Any other failure counts as a
    // missing answer and leaves the hater in place.
    if (reply.ErrorCode() != ERR_DB_ERROR) {
        reply.ShowFailure(Localization::TEXT_CHECKNETWORK());
        return false;
    }
    UIManager::Inst().ShowTipPanel(true, LocalizationMgr::Get("BOUNTY_GONE"));
    // Taken off the room's list before its object is destroyed, because the comparison still needs
    // `hater`. There must be a current room.
    std::erase_if(BattleManager::Instance().CurrRoom()->haterList,
                  [&](const Ref<HaterControl>& listed) { return listed == &hater; });
    hater.Owner()->Destroy();
    return false;
}

/// A fake hater never fights the player who published it.
static bool IsOwnFake(const HaterControl& hater) {
    const HaterTaskInfo& task = *hater.haterTaskInfo;
    return task.IsFake && task.PublisherID == GameProgressData::Instance()->UserID;
}

void PlayerControl::QueueOpponent(Object& other) {
    MonsterControl* monster = other.Get<MonsterControl>();
    // Haters can stand on one spot or beside a monster, and a victory removes all that are queued.
    HaterControl* hater = haters.empty() && monsters.empty() ? other.Get<HaterControl>() : nullptr;
    if (monster) monsters.push_back(monster);
    if (!hater) return;
    // Only this type of hater costs a request to the server; for the others the check for an own
    // fake decides.
    const bool fights = hater->haterType == HaterType::HT_REWARDSELF ? ConfirmBounty(*hater) : !IsOwnFake(*hater);
    if (fights) haters.push_back(hater);
}

/// A story, a question or a guide can begin in the same step as the contact. The fight then waits for its end, or is
/// avoided if the answer is to leave the floor.
bool PlayerControl::IsFightDue() const {
    // Refs that have become empty don't count, so a list of opponents that are gone starts no
    // fight.
    const auto stands = [](const auto& opponent) { return bool(opponent); };
    if (std::ranges::none_of(monsters, stands) && std::ranges::none_of(haters, stands)) return false;
    const UIManager& ui = UIManager::Inst();
    return status != CharacterStatus::Battle && !isInStory_ && ui.canvasGroup->takesInput &&
           !ui.josystickPanel->IsBehindWindow() && GlobalVariables::Instance().status != GameStatus::GS_INITLEVEL;
}

void PlayerControl::StartBattle() {
    // The fight is against the monster, but its end would remove a hater beside it, too.
    if (CurrMonster()) haters.clear();
    UIManager::Inst().newGuideuUI->ControlCanvasRayCast(false);
    UIManager::Inst().josystickPanel->OnEndDrag();
    Idle();
    // Without this the old direction could pass the test in OnContactStay after the battle and
    // start the next fight without a new push.
    RunDirection = glm::vec2(0);
    // Keeps IsFightDue from starting the same fight again on the next frame, while the opponents
    // are still listed.
    status = CharacterStatus::Battle;
    if (RoomAgent* room = BattleManager::Instance().CurrRoom()) room->IdleAll();
    BattleManager::Instance().SwitchBattle(true);
}

MonsterControl* PlayerControl::CurrMonster() const {
    return At(monsters, CurrMonsterID);
}
HaterControl* PlayerControl::CurrHater() const {
    return At(haters, CurrHaterID);
}

// Battle power and effects

void PlayerControl::UpdateBattlePower() {
    const PlayerInfo& player = BattleManager::Instance().playerInfo;
    const auto base = GetPlayerInfo(player.ID, player.level);
    const int roleIdx = GameProgressData::Instance()->CurrentRoleIdx;
    // The qualifier is needed because the member `BattlePower` hides the function of that name.
    // Without base values for this level the old power stays.
    if (base) BattlePower = float(game::BattlePower(*base, GetEquipAttributes(roleIdx)));
}

void PlayerControl::ShowHaterNameText(bool show) {
    if (haterNameText) haterNameText->SetActive(show);
}

void PlayerControl::PlayLevelUpEffect() {
    if (!levelUpEffect) return;
    // Switching it off first makes the next line a fresh activation, even if the effect is still
    // on from the previous level.
    levelUpEffect->SetActive(false);
    levelUpEffect->SetActive(true);
}

} // namespace game
