/*
 * Keeps all settings in one JSON object in memory, and writes the whole object to one file when a
 * value changes. Getters look up the cached object, which is read from the disk on first use and
 * whenever the data folder is another one. The type stored with a value decides which getter finds
 * it, so an integer is not found as a float. The cache has no lock, so all calls need to come from
 * one thread at a time.
 */
#include "engine/base/Preferences.h"

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

#include <nlohmann/json.hpp>

namespace engine {

namespace {

constexpr std::string_view kFileName = "Preferences";

Json ReadStored() {
    const std::optional<std::string> text = Files::Read(kFileName);
    if (!text) return Json::object();
    try {
        const std::shared_ptr<const Json> stored = ParseJson(*text);
        // Valid JSON that is no object, such as a list, is passed over without a warning and gives
        // empty preferences.
        if (stored->is_object()) return *stored;
    } catch (const JsonError& error) {
        Log::Warning("The preferences are unreadable and begin anew: {0}", error.what());
    }
    return Json::object();
}

/// Returns the cached preferences. They are read again when the data folder changes, as it does between tests.
Json& Stored() {
    static Json stored;
    static std::filesystem::path folder;
    // The cache is null only before the first read, as ReadStored returns an object in every case.
    if (folder != Files::Folder() || stored.is_null()) {
        folder = Files::Folder();
        stored = ReadStored();
    }
    return stored;
}

const Json* Find(std::string_view key) {
    return JsonMember(Stored(), key);
}

void Set(std::string_view key, Json value) {
    static bool lastWriteFailed = false;
    // Adds a null member if the key is missing, so a new key differs from the value in the
    // comparison below.
    Json& place = Stored()[std::string(key)];
    // Types are compared too, because the library treats 5 and 5.0 as equal. Without that,
    // SetFloat(5) over a stored integer 5 would change nothing, and GetFloat would go on returning
    // its fallback. After a failed write even an unchanged value is written, so setting it again
    // is a retry.
    if (place == value && place.type() == value.type() && !lastWriteFailed) return;
    place = std::move(value);
    lastWriteFailed = !Files::Write(kFileName, JsonText(Stored()));
    // Raised after the value is in place, so handlers already read the new one.
    if (lastWriteFailed) Preferences::WriteFailed().Raise();
}

} // namespace

Event<>& Preferences::WriteFailed() {
    static Event<> event;
    return event;
}

bool Preferences::Has(std::string_view key) {
    return Find(key) != nullptr;
}

int Preferences::GetInt(std::string_view key, int fallback) {
    const Json* value = Find(key);
    // Strict about the type: a stored 5.0 gives the fallback here, just as a stored 5 does in
    // GetFloat.
    return value && value->is_number_integer() ? value->get<int>() : fallback;
}

float Preferences::GetFloat(std::string_view key, float fallback) {
    const Json* value = Find(key);
    return value && value->is_number_float() ? value->get<float>() : fallback;
}

std::string Preferences::GetText(std::string_view key, std::string_view fallback) {
    const Json* value = Find(key);
    return value && value->is_string() ? value->get<std::string>() : std::string(fallback);
}

void Preferences::SetInt(std::string_view key, int value) {
    Set(key, value);
}
void Preferences::SetFloat(std::string_view key, float value) {
    Set(key, value);
}
void Preferences::SetText(std::string_view key, std::string_view value) {
    Set(key, std::string(value));
}

} // namespace engine
