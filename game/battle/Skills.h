#pragma once

#include "game/battle/BattleEnvironment.h"
#include "game/designdata/SheetRow.h"

#include <span>

// A skill is a sequence of punch and kick keys. Each side keeps its skills in a binary tree that its keys walk: a punch
// goes left and a kick right. A key that arrives at a node with a skill strikes with that skill.

namespace game {

/// The keys of a skill's row, where 0 is a punch and any other number a kick.
std::vector<KeyType> SkillKeys(const IntList& keyList);
/// The keys of a weapon skill. Empty when it has no row.
std::vector<KeyType> KeysOfSkill(int skillID);
/// A white weapon unlocks its first skill, and each higher quality one more. A null weapon has none.
std::span<const SkillInfo> UnlockedSkills(const WeaponData* weapon);

/// Returns the tree of the weapon's unlocked skills, without those of another weapon family.
std::unique_ptr<SkillTreeNode> BuildPlayerSkillTree(const WeaponData* weapon);
/// The same, and also without the skills that have more keys than the hater has energy.
std::unique_ptr<SkillTreeNode> SelectHaterSkillsAndBuildHaterSkillTree(const WeaponData* weapon, int maxEnergyCnt);
std::unique_ptr<SkillTreeNode> SelectMonsterSkillsAndBuildMonsterSkillTree(const BattleBehaviour& behaviour);

/// Moves the side's CurrentSkillNode on by a key. Returns the skill that the key completes, or null.
const SkillTreeNodeData* AdvanceCurrentSkillNode(BattleEnvironment& side, KeyType key);

/// Makes a skill, reached with that many keys, the side's current strike.
void SetSkillStrike(BattleEnvironment& side, const SkillTreeNodeData& skill, int keyCount);
void SetPlainStrike(BattleEnvironment& side, std::string animation);

} // namespace game
