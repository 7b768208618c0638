#pragma once

#include "engine/base/Json.h"
#include "engine/base/Ref.h"

#include <iterator>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

// A record names its fields once, and that list drives everything done with all of them: writing
// and reading JSON, comparing, copying, filling a component from a template.
//
//     struct DoorData {
//         int id = 0;
//         bool open = false;
//         FIELDS(DoorData, id, open)
//     };
//
//     struct IronDoorData : DoorData {
//         int bars = 4;
//         FIELDS_AFTER(DoorData, IronDoorData, bars)   // own fields first, then those of DoorData
//     };
//
// The list is data (name, type, address), so one writer and one reader serve all records. A ValueType holds a type's
// operations; TypeOf<T>() builds it for numbers, enums, strings, records, vectors, arrays, maps, optionals and shared
// pointers. Any other type is supported by specialising ValueOps (ValueTypes.h).
//
// If a pointer is polymorphic, its base class says how to find the concrete class:
//
//     struct DoorData {
//         virtual ~DoorData() = default;
//         virtual const RecordType& DynamicFields() const { return FieldsOf(); }
//         static std::shared_ptr<DoorData> MakeFrom(const Json& from);   // the right class for this JSON
//         ...
//
// FIELDS_AFTER overrides DynamicFields in each derived class.

namespace engine {

struct RecordType;

/// The operations on values of one type. Reading throws JsonError. A type without `write` is left out of the JSON, and
/// one without `read` ignores it.
struct ValueType {
    void (*write)(const void* value, JsonWriter& to);
    void (*read)(void* value, const Json& from);
    bool (*equal)(const void* a, const void* b);
    void (*copy)(void* to, const void* from);
    /// After a deep copy, redirects references from the original to the copy. Null for types that hold no reference.
    void (*remap)(void* value, const Remapping& copies);
};

struct Field {
    std::string_view name;
    const ValueType& (*type)();
    void* (*at)(void* record);

    const void* At(const void* record) const { return at(const_cast<void*>(record)); }
};

struct RecordType {
    std::string_view name;
    const RecordType* base;
    void* (*toBase)(void* record);
    std::span<const Field> fields;
};

template <class T>
concept HasFields = requires {
    T::FieldsOf();
};

/// A polymorphic record returns the field list of its concrete class.
template <class T>
concept HasDynamicFields = std::is_polymorphic_v<T> && requires(const T& record) {
    record.DynamicFields();
};

void WriteRecord(const RecordType& type, const void* record, JsonWriter& to);
/// Members are found by exact name, else by one that differs in letter case only. Unknown members
/// are ignored, missing ones keep what the record has.
void ReadRecord(const RecordType& type, void* record, const Json& from);

/// While one exists, reading rejects members that the record has no field for, and letter case has to match. It is
/// meant for hand-written content.
class StrictReading {
public:
    StrictReading() : outer_(std::exchange(on_, true)) {}
    ~StrictReading() { on_ = outer_; }
    StrictReading(const StrictReading&) = delete;
    StrictReading& operator=(const StrictReading&) = delete;

    static bool On() { return on_; }

private:
    static inline bool on_ = false;
    bool outer_;
};

bool EqualRecords(const RecordType& type, const void* a, const void* b);
void CopyRecord(const RecordType& type, void* to, const void* from);
void RemapRecord(const RecordType& type, void* record, const Remapping& copies);

template <class T> const ValueType& TypeOf();

template <class T> std::string ToJson(const T& value) {
    JsonWriter writer;
    TypeOf<T>().write(&value, writer);
    return writer.Take();
}

/// Throws JsonError, which says where and what was expected.
template <class T> void FromJson(std::string_view text, T& value) {
    TypeOf<T>().read(&value, *ParseJson(text));
}

template <class T> bool EqualFields(const T& a, const T& b) {
    return TypeOf<T>().equal(&a, &b);
}

} // namespace engine

#include "engine/base/FieldMacros.h"
#include "engine/base/ValueTypes.h"
