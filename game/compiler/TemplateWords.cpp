/*
 * Searches a template's tree of objects for words written into it without a term.
 * CheckTemplateWords checks one object and then calls itself for the children with the same path,
 * while CheckField looks at one field of one component.
 */
#include "game/compiler/TemplateWords.h"

#include "engine/base/Text.h"

namespace game {

static bool HasChineseWords(std::string_view text) {
    // NextCharacter moves the position on. One character from U+4E00 to U+9FFF is enough, but a
    // lone full stop (U+3002) isn't.
    for (std::size_t at = 0; at < text.size();)
        if (const char32_t character = engine::NextCharacter(text, at); character >= 0x4e00 && character <= 0x9fff)
            return true;
    return false;
}

static void CheckField(const engine::Source& object, const char* component, const char* field) {
    const engine::Source* fields = object.Find(component);
    const engine::Source* words = fields ? fields->Find(field) : nullptr;
    if (words && HasChineseWords(words->text) && !object.Find("LocalizationText"))
        words->Fail("\"" + words->text + "\" needs a term: add it to texts/Localization.csv and give the object " +
                    "LocalizationText: {Term: KEY}. Leave the text empty if code sets it");
}

void CheckTemplateWords(const std::string& path, const engine::Source& object, engine::Problems& problems) {
    if (path.starts_with("Blueprints/Yard/") || path == "Scenes/Yard") return;
    // Each field has a Guard of its own, so that a failure in one doesn't end the check of the
    // other or of the children.
    problems.Guard([&] { CheckField(object, "Text", "text"); });
    problems.Guard([&] { CheckField(object, "InputField", "placeholder"); });
    if (const engine::Source* children = object.Find("children"))
        for (const engine::Source::Member& child : children->members) CheckTemplateWords(path, child.value, problems);
}

} // namespace game
