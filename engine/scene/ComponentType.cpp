/*
 * Finds component types by class name; a later registration replaces an earlier one.
 */
#include "engine/scene/ComponentType.h"

#include <map>

namespace engine {

static std::map<std::string_view, const ComponentType*>& Table() {
    // Built at first use, so registrations before main find it ready in whatever order the source
    // files are initialized.
    static std::map<std::string_view, const ComponentType*> table;
    return table;
}

void ComponentTypes::Add(const ComponentType& type) {
    Table()[type.record->name] = &type;
}

const ComponentType* ComponentTypes::Find(std::string_view className) {
    const auto found = Table().find(className);
    return found == Table().end() ? nullptr : found->second;
}

} // namespace engine
