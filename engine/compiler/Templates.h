#pragma once

#include "engine/compiler/Look.h"
#include "engine/compiler/Problems.h"

#include <map>
#include <string>

namespace engine {

/// Checks an expanded object tree against the registered component classes, and produces the description that Template
/// packs.
class TemplateCompiler {
public:
    TemplateCompiler(const Look& look, Problems& problems) : look_(look), problems_(problems) {}

    Json Compile(const Source& root, const std::string& name);

private:
    const Look& look_;
    Problems& problems_;
};

} // namespace engine
