/*
 * Converts between the upload record and the login record by matching their field lists at run
 * time, so a field takes part once both lists name it with the same type.
 */
#include "game/net/AccountMessages.h"

namespace game {

using Text = std::optional<std::string>;

// The type comparison must come first, because the cast is valid only for an optional string.
static bool IsNullString(const Field& field, const void* record) {
    return &field.type() == &TypeOf<Text>() && !*static_cast<const Text*>(field.At(record));
}

/// Copies each field that has the same name and type in both records, except null strings.
static void CopySharedFields(const RecordType& from, const void* source, const RecordType& to, void* target) {
    // Numbers have no null state, so a 0 in the upload overwrites the account's value.
    for (const Field& field : from.fields)
        for (const Field& same : to.fields)
            if (field.name == same.name && &field.type() == &same.type() && !IsNullString(field, source))
                field.type().copy(same.at(target), field.At(source));
}

UploadSaveReqMessage::UploadSaveReqMessage(const RegisterOrLoginResMessage& savedGame) {
    CopySharedFields(RegisterOrLoginResMessage::FieldsOf(), &savedGame, FieldsOf(), this);
}

void UploadSaveReqMessage::CopyTo(RegisterOrLoginResMessage& account) const {
    CopySharedFields(FieldsOf(), this, RegisterOrLoginResMessage::FieldsOf(), &account);
}

} // namespace game
