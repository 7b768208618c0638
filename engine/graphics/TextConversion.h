#pragma once

#include <functional>
#include <string>
#include <string_view>

// Rewrites every Text and Label as it is laid out, for example from one Chinese script into the other. The widgets
// keep the text that they were given, so code that reads or compares it is not affected. Input fields are never
// converted, and neither is a part that is marked as verbatim:
//
//     title->text = Format("{0}的墓碑", TextConversion::Verbatim(playerName));

namespace engine {

class TextConversion {
public:
    using Converter = std::function<std::string(std::string_view)>;

    /// Passing null turns conversion off. Texts that are already laid out keep their look until they change.
    static void Set(Converter converter);

    /// Returns the text as it is shown: converted outside its verbatim parts, and without their marks.
    static std::string Apply(std::string_view text);

    /// Returns the text between two invisible marks that exempt it from conversion. An empty text gets none, and
    /// neither does any while conversion is off. The result is only for showing: never store or send it.
    static std::string Verbatim(std::string_view text);
    static std::string WithoutMarks(std::string_view text);
};

} // namespace engine
