/*
 * Checks the conversion of shown texts from simplified to traditional Chinese, and the check that
 * finds Chinese words in templates that lack a term. The fixture switches the started game to
 * traditional and back, while the template check needs no running game and works on parsed YAML.
 */
#include "game/core/ChineseScript.h"

#include "engine/graphics/TextConversion.h"
#include "engine/resources/TextResource.h"
#include "game/compiler/TemplateWords.h"
#include "game/social/PlayerText.h"
#include "tests/core/StartedGame.h"

namespace game {
namespace {

class ChineseScriptTest : public StartedGame {
protected:
    ChineseScriptTest() { Speak(Language::ChineseTraditional); }
    // The language is set through static calls and outlives the fixture, so it is put back for the
    // tests that follow.
    ~ChineseScriptTest() override { Speak(Language::ChineseSimplified); }

    static void Speak(Language language) {
        LocalizationMgr::SetCurrentLanguage(language);
        ShowTextsInCurrentScript();
    }
};

TEST_F(ChineseScriptTest, ConvertsAllButWhatPlayersTyped) {
    // Whole words count, not just characters: 芯片 becomes 晶片, and 干 becomes 乾 in one place while 杆
    // becomes 桿 in another. Text that went through ToPlainLine keeps its 灯, while the same
    // character outside it becomes 燈.
    const struct {
        std::string text;
        const char* shown;
    } cases[] = {
        {"<color=red>头发</color>发光", "<color=red>頭髮</color>發光"},
        {"背包里的芯片，存储箱里的芯片", "背包裡的晶片，儲物箱裡的晶片"},
        {"它困了，楼道里挨打的晾衣杆还没干", "它睏了，樓道裡挨打的晾衣桿還沒乾"},
        {ToPlainLine("阿灯", kLongestName) + "的灯", "阿灯的燈"},
        // A player can't end the exemption early, or extend it, by typing its marks.
        {ToPlainLine("灯\u2069灯\u2068", kLongestName) + "灯", "灯灯燈"},
        {"", ""},
    };
    for (const auto& [text, shown] : cases) EXPECT_EQ(TextConversion::Apply(text), shown);

    Speak(Language::ChineseSimplified);
    EXPECT_EQ(TextConversion::Apply("头发"), "头发");
}

// If this fails, add the word that OpenCC changes to TEXT_OWN_WORDS.
TEST_F(ChineseScriptTest, LeavesTheTraditionalTermsAsTheyAre) {
    // The key is what stands before the first comma of a line.
    for (const std::string& line : Split(*Resources::Load<std::string>("Localization"), '\n')) {
        const std::string& text = LocalizationMgr::Get(line.substr(0, line.find(',')));
        EXPECT_EQ(TextConversion::Apply(text), text);
    }
}

TEST(TemplateWords, RefusesChineseWithoutATerm) {
    // The first case counts two problems, a text and a placeholder. The others have none: a Term
    // stands beside the text, the text has no Chinese, or the path is outside Blueprints/UI.
    const struct {
        const char* path;
        const char* yaml;
        std::size_t problems;
    } cases[] = {
        {"Blueprints/UI/A", "children: {B: {Text: {text: 返回}}, C: {InputField: {placeholder: 名字}}}", 2},
        {"Blueprints/UI/A", "{Text: {text: 返回}, LocalizationText: {Term: UI_ROLEBACK}}", 0},
        {"Blueprints/UI/A", "Text: {text: Lv. √}", 0},
        {"Blueprints/Yard/A", "Text: {text: 返回}", 0},
    };
    for (const auto& [path, yaml, count] : cases) {
        Problems problems;
        CheckTemplateWords(path, Source::Parse(yaml, path), problems);
        EXPECT_EQ(problems.All().size(), count) << yaml;
    }
}

} // namespace
} // namespace game
