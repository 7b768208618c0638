/*
 * Generates a record's static field table from a plain list of member names. The preprocessor has
 * no loops, so ENGINE_EACH_FIELD emits one entry and leaves behind a delayed call of itself, which
 * the nested ENGINE_EXPAND macros set off again by rescanning.
 */
#pragma once

// FIELDS(Class, a, b, c) and FIELDS_AFTER(Base, Class, a, b, c); see Fields.h. A list has up to 86 fields.
// FieldsOf is a template so that only the source files that use a list pay for compiling it.

#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
// The levels rescan 1 + 4 + 16 + 64 = 85 times. With the field expanded before the first rescan,
// that makes 86.
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) __VA_ARGS__
// A macro isn't expanded within its own expansion. Here the name and its parentheses meet only
// after a scan has passed, so the next rescan sees a fresh call.
#define ENGINE_AGAIN() ENGINE_EACH_FIELD
#define ENGINE_PARENS ()

#define ENGINE_EACH_FIELD(field, ...)                                                                                  \
    ::engine::Field{#field, &::engine::TypeOf<decltype(Self::field)>,                                                  \
                    [](void* record) -> void* { return &static_cast<Self*>(record)->field; }},                         \
        __VA_OPT__(ENGINE_AGAIN ENGINE_PARENS(__VA_ARGS__))

// The entries end with a comma, and the empty {} after them keeps the array legal even without
// fields. The span leaves it out: two fields make three entries and a span of 2.
#define ENGINE_FIELD_TABLE(Class, baseType, toBaseCast, ...)                                                           \
    template <class Self = Class> static const ::engine::RecordType& FieldsOf() {                                      \
        static const ::engine::Field fields[] = {__VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_FIELD(__VA_ARGS__))){}};         \
        static const ::engine::RecordType type{#Class, baseType, toBaseCast, {fields, std::size(fields) - 1}};         \
        return type;                                                                                                   \
    }

#define FIELDS(Class, ...) ENGINE_FIELD_TABLE(Class, nullptr, nullptr __VA_OPT__(, ) __VA_ARGS__)

// The cast goes through Class* because a base part may lie at another address than the whole
// record.
#define FIELDS_AFTER(Base, Class, ...)                                                                                 \
    ENGINE_FIELD_TABLE(Class, &Base::FieldsOf(), [](void* record) -> void* {                                           \
        return static_cast<Base*>(static_cast<Class*>(record));                                                        \
    } __VA_OPT__(, ) __VA_ARGS__)                                                                                      \
    const ::engine::RecordType& DynamicFields() const {                                                                \
        return FieldsOf();                                                                                             \
    }
