/*
 * Compares a rig's animations with a list chosen by the rig's path, and throws at the first one
 * that is absent or has the wrong events. CheckRepertoire picks the list for humans or for
 * monsters and hands its entries one by one to Check, which counts the events. A path that matches
 * neither gets an empty list, so nothing is asked of that rig.
 */
#include "game/compiler/figures/Repertoire.h"

#include "game/records/Engine.h"

#include <vector>

namespace game {

namespace {

struct RequiredAnimation {
    std::string name;
    /// The number of blows. The animation needs as many events "begin", numbered from 0.
    int blows = 0;
    /// Whether the animation needs an event "end", after which the next strike may start.
    bool combo = false;
};

// Entries without a number keep 0 blows, so a "begin" event in one of them is a mistake too.
std::vector<RequiredAnimation> MonsterAnimations() {
    return {{"idle"},          {"fighting"},      {"hit_p"},     {"hit_k"},     {"die_dimian"},
            {"attack_p01", 1}, {"attack_k01", 1}, {"skill1", 1}, {"skill2", 2}, {"skill3", 3}};
}

std::vector<RequiredAnimation> HumanAnimations() {
    std::vector<RequiredAnimation> asked = {{"idle"},  {"run"},        {"Stop"},       {"stage"},      {"hit_p"},
                                            {"hit_k"}, {"die_dimian"}, {"throw01", 1}, {"throw02", 1}, {"fighting"}};
    for (const char* shield : {"defend_p_", "defend_k_"})
        for (const char* stage : {"begin", "middle", "end"}) asked.push_back({std::string(shield) + stage});
    for (const std::string weapon : {"A_", "B_", "C_"}) {
        asked.push_back({weapon + "fighting"});
        for (const char* strike : {"attack_p01", "attack_p02", "attack_p03", "attack_k01", "attack_k02", "attack_k03",
                                   "beatback_p", "beatback_k"})
            asked.push_back({weapon + strike, 1, true});
        // The number is both the suffix and the count of blows: "A_skill3" needs "begin" events 0,
        // 1 and 2, then "end".
        for (const int blows : {1, 2, 3}) asked.push_back({weapon + "skill" + std::to_string(blows), blows, true});
    }
    return asked;
}

void Check(const RequiredAnimation& asked, const RigAnimation* animation) {
    if (!animation) throw JsonError("the game asks for an animation \"" + asked.name + "\"");
    int blows = 0;
    bool ends = false;
    for (const RigEvent& event : animation->events) {
        // Overwritten by each event, so it stays true only if the very last one is "end".
        ends = event.name == "end";
        if (event.name != "begin") continue;
        // Only "begin" events move the counter, so a skipped, repeated or swapped number fails
        // here.
        if (event.number != blows++) throw JsonError("blows are numbered from 0").Within(asked.name);
    }
    if (blows != asked.blows)
        throw JsonError(
            Format("{0} events \"begin\" are needed, one for each blow, and there are {1}", asked.blows, blows))
            .Within(asked.name);
    if (asked.combo && !ends) throw JsonError("the event \"end\" is missing behind the last blow").Within(asked.name);
}

} // namespace

void CheckRepertoire(const Rig& rig, std::string_view path) {
    std::vector<RequiredAnimation> all;
    if (path == "Rigs/Players/Human") all = HumanAnimations();
    if (path.starts_with("Rigs/Monsters/")) all = MonsterAnimations();
    for (const RequiredAnimation& asked : all) Check(asked, rig.FindAnimation(asked.name));
}

} // namespace game
