#pragma once

#include "engine/compiler/Look.h"
#include "engine/compiler/Problems.h"

#include <map>
#include <string>

namespace engine {

/// Checks an object tree, written out in full, against the component classes that there are, and makes
/// the description that Template packs. Components of a class that nobody has written yet are kept as
/// they stand.
class TemplateCompiler {
public:
    TemplateCompiler(const Look& look, Problems& problems) : look_(look), problems_(problems) {}

    Json Compile(const Source& root, const std::string& name);

private:
    const Look& look_;
    Problems& problems_;
};

} // namespace engine
