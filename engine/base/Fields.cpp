/*
 * Writes, reads, compares, copies and remaps records of any type by walking their field tables.
 * The functions deal with a type's own fields first and then go on to its base. Records are
 * untyped pointers, so the pointer has to be converted with toBase whenever the walk moves to the
 * base type; a field's `at` expects the class that lists the field.
 */
#include "engine/base/Fields.h"

#include <algorithm>

namespace engine {

namespace {

char LowerCase(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}

bool SameButForCase(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return LowerCase(x) == LowerCase(y); });
}

// The record is the part that lists the field, not necessarily the start of the whole object. Both
// are null if nothing was found.
struct FoundField {
    const Field* field = nullptr;
    void* record = nullptr;
};

template <class Same> FoundField FindField(const RecordType* type, void* record, std::string_view name, Same same) {
    while (type) {
        for (const Field& field : type->fields)
            if (same(field.name, name)) return {&field, record};
        // The type still has to be the derived one here, since its toBase does the conversion.
        if (type->base) record = type->toBase(record);
        type = type->base;
    }
    return {};
}

FoundField FindField(const RecordType& type, void* record, std::string_view name) {
    // The exact search covers the bases too before letter case is ignored. So for "id", a base's
    // "id" wins over a derived "ID".
    const FoundField exact = FindField(&type, record, name, std::equal_to<std::string_view>());
    return exact.field || StrictReading::On() ? exact : FindField(&type, record, name, SameButForCase);
}

[[noreturn]] void RefuseMember(const RecordType& type, const std::string& name) {
    std::string known;
    // Names only fields that can be read, as the others would be refused as well.
    for (const RecordType* part = &type; part; part = part->base)
        for (const Field& field : part->fields)
            if (field.type().read) known.append(known.empty() ? "" : ", ").append(field.name);
    throw JsonError("there is no field \"" + name + "\" in " + std::string(type.name) +
                    (known.empty() ? ", which has none" : "; it has " + known));
}

// The const_cast serves only to fit the signature; the conversion computes an address and writes
// nothing.
void* ToBase(const RecordType& type, const void* record) {
    return type.toBase(const_cast<void*>(record));
}

void WriteFields(const RecordType& type, const void* record, JsonWriter& to) {
    for (const Field& field : type.fields) {
        const ValueType& value = field.type();
        if (!value.write) continue;
        to.Name(field.name);
        value.write(field.At(record), to);
    }
    // The base's fields go into the same JSON object, not into a nested one.
    if (type.base) WriteFields(*type.base, ToBase(type, record), to);
}

} // namespace

void WriteRecord(const RecordType& type, const void* record, JsonWriter& to) {
    to.BeginObject();
    WriteFields(type, record, to);
    to.EndObject();
}

// The loop runs over the JSON's members, not the fields, so a field without a member isn't
// touched. The record is filled in place: if a member fails, those read before it keep their new
// values.
void ReadRecord(const RecordType& type, void* record, const Json& from) {
    const std::size_t count = JsonMemberCount(from);
    for (std::size_t i = 0; i < count; ++i) {
        const std::string& name = JsonMemberName(from, i);
        const FoundField found = FindField(type, record, name);
        if (!found.field || !found.field->type().read) {
            if (StrictReading::On()) RefuseMember(type, name);
            continue;
        }
        try {
            found.field->type().read(found.field->at(found.record), JsonMemberValue(from, i));
        } catch (const JsonError& error) {
            // Names the member at each level that the error passes on its way out.
            throw error.Within(name);
        }
    }
}

// Calls `equal` without a null check, as CopyRecord does with `copy`. So a ValueType needs both,
// while write, read and remap may be null.
bool EqualRecords(const RecordType& type, const void* a, const void* b) {
    for (const Field& field : type.fields)
        if (!field.type().equal(field.At(a), field.At(b))) return false;
    return !type.base || EqualRecords(*type.base, ToBase(type, a), ToBase(type, b));
}

void CopyRecord(const RecordType& type, void* to, const void* from) {
    for (const Field& field : type.fields) field.type().copy(field.at(to), field.At(from));
    if (type.base) CopyRecord(*type.base, type.toBase(to), ToBase(type, from));
}

void RemapRecord(const RecordType& type, void* record, const Remapping& copies) {
    for (const Field& field : type.fields)
        if (const auto remap = field.type().remap) remap(field.at(record), copies);
    if (type.base) RemapRecord(*type.base, type.toBase(record), copies);
}

} // namespace engine
