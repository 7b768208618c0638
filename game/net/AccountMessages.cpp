#include "game/net/AccountMessages.h"

namespace game {

using Text = std::optional<std::string>;

static bool IsNoText(const Field& field, const void* record) {
    return &field.type() == &TypeOf<Text>() && !*static_cast<const Text*>(field.At(record));
}

/// Copies each field that both records have, and that has the same type in both. Texts that are none are
/// left out.
static void CopySharedFields(const RecordType& from, const void* source, const RecordType& to, void* target) {
    for (const Field& field : from.fields)
        for (const Field& same : to.fields)
            if (field.name == same.name && &field.type() == &same.type() && !IsNoText(field, source))
                field.type().copy(same.at(target), field.At(source));
}

UploadSaveReqMessage::UploadSaveReqMessage(const RegisterOrLoginResMessage& savedGame) {
    CopySharedFields(RegisterOrLoginResMessage::FieldsOf(), &savedGame, FieldsOf(), this);
}

void UploadSaveReqMessage::CopyTo(RegisterOrLoginResMessage& account) const {
    CopySharedFields(FieldsOf(), this, RegisterOrLoginResMessage::FieldsOf(), &account);
}

} // namespace game
