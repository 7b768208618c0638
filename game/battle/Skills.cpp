/*
 * Turns skill rows into key trees, walks them and records the resulting strikes. The player, hater
 * and monster builders choose their rows differently but share Insert. A walk moves
 * CurrentSkillNode through the tree that the side's SkillRoot owns, and has to be put back to the
 * root before each new action.
 */
#include "game/battle/Skills.h"

#include "game/designdata/rows/MonsterRows.h"
#include "game/designdata/rows/PlayerRows.h"

#include <algorithm>
#include <limits>

namespace game {
namespace {

/// A later skill with the same keys replaces the earlier one.
template <class Row> void Insert(SkillTreeNode& root, const Row& row, Element element) {
    // Creates the nodes that are missing on the way: punch, kick, punch ends at left, right, left.
    // Nodes passed through hold no data unless another skill ends there.
    SkillTreeNode* node = &root;
    for (KeyType key : SkillKeys(row.KeyList)) {
        std::unique_ptr<SkillTreeNode>& child = key == KeyType::KT_PUNCH ? node->lChild : node->rChild;
        if (!child) child = std::make_unique<SkillTreeNode>();
        node = child.get();
    }
    // A skill without keys is left out, since no key press could reach it at the root.
    if (node == &root) return;
    node->data = std::make_unique<SkillTreeNodeData>(
        SkillTreeNodeData{row.ID, row.MovieClipName, element, std::max(1, row.AttackCount)});
}

} // namespace

std::vector<KeyType> SkillKeys(const IntList& keyList) {
    std::vector<KeyType> keys;
    if (!keyList) return keys;
    for (int key : *keyList) keys.push_back(key == 0 ? KeyType::KT_PUNCH : KeyType::KT_KICK);
    return keys;
}

std::vector<KeyType> KeysOfSkill(int skillID) {
    const Skill_Skill* row = Skill_Skill::GetData(skillID);
    return row ? SkillKeys(row->KeyList) : std::vector<KeyType>();
}

std::span<const SkillInfo> UnlockedSkills(const WeaponData* weapon) {
    if (!weapon || weapon->Q < Quality::Q_WHITE) return {};
    // Quality 2 unlocks three skills, or fewer if the weapon has fewer. The span points into the
    // weapon, which has to outlive it.
    return std::span(weapon->Skills).first(std::min(std::size_t(weapon->Q) + 1, weapon->Skills.size()));
}

std::unique_ptr<SkillTreeNode> BuildPlayerSkillTree(const WeaponData* weapon) {
    return SelectHaterSkillsAndBuildHaterSkillTree(weapon, std::numeric_limits<int>::max());
}

std::unique_ptr<SkillTreeNode> SelectHaterSkillsAndBuildHaterSkillTree(const WeaponData* weapon, int maxEnergyCnt) {
    auto root = std::make_unique<SkillTreeNode>();
    for (const SkillInfo& skill : UnlockedSkills(weapon)) {
        const Skill_Skill* row = Skill_Skill::GetData(skill.ID);
        if (!row || row->AvatarWeaponType != int(weapon->WeaponType)) continue;
        // With an energy of 3, a skill of four keys is left out.
        if (row->KeyList && std::ssize(*row->KeyList) <= maxEnergyCnt) Insert(*root, *row, skill.element);
    }
    return root;
}

std::unique_ptr<SkillTreeNode> SelectMonsterSkillsAndBuildMonsterSkillTree(const BattleBehaviour& behaviour) {
    auto root = std::make_unique<SkillTreeNode>();
    // The probabilities play no part here; each skill that has a row goes in.
    for (const IDProbabilityPair& skill : behaviour.Skill.List)
        if (const Skill_Monster* row = Skill_Monster::GetData(skill.ID)) Insert(*root, *row, Element::E_NONE);
    return root;
}

const SkillTreeNodeData* AdvanceCurrentSkillNode(BattleEnvironment& side, KeyType key) {
    const SkillTreeNode*& node = side.CurrentSkillNode;
    // Once a key leaves the tree the node stays null, and further keys complete nothing until the
    // node is reset.
    if (node) node = key == KeyType::KT_PUNCH ? node->lChild.get() : node->rChild.get();
    return node ? node->data.get() : nullptr;
}

void SetSkillStrike(BattleEnvironment& side, const SkillTreeNodeData& skill, int keyCount) {
    side.AttackerAnimation = skill.animationName;
    side.IsComboAttack = true;
    side.AttackCntOfAnim = skill.attackCnt;
    side.SkillComboCnt = keyCount;
    side.SkillElement = skill.element;
}

// SkillComboCnt and SkillElement keep their earlier values, so they describe the strike only while
// IsComboAttack is true.
void SetPlainStrike(BattleEnvironment& side, std::string animation) {
    side.AttackerAnimation = std::move(animation);
    side.IsComboAttack = false;
    side.AttackCntOfAnim = 1;
}

} // namespace game
