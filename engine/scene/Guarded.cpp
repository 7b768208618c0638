/*
 * Logs the exception in flight by rethrowing it to learn its type.
 */
#include "engine/scene/Guarded.h"

#include "engine/base/Log.h"

#include <exception>

namespace engine {

void LogEscapedError() {
    try {
        // Outside a catch block this bare throw would end the program.
        throw;
    } catch (const std::exception& error) {
        Log::Exception("{0}", error.what());
    } catch (...) {
        Log::Exception("An error of an unknown kind");
    }
}

} // namespace engine
