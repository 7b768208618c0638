#include "game/net/AccountMessages.h"

namespace game {

/// Copies each field that both records have, and that has the same type in both.
static void CopySharedFields(const RecordType& from, const void* source, const RecordType& to, void* target) {
    for (const Field& field : to.fields)
        for (const Field& same : from.fields)
            if (field.name == same.name && &field.type() == &same.type())
                field.type().copy(field.at(target), same.At(source));
}

UploadSaveReqMessage::UploadSaveReqMessage(const RegisterOrLoginResMessage& savedGame) {
    CopySharedFields(RegisterOrLoginResMessage::FieldsOf(), &savedGame, FieldsOf(), this);
}

void UploadSaveReqMessage::CopyTo(RegisterOrLoginResMessage& account) const {
    CopySharedFields(FieldsOf(), this, RegisterOrLoginResMessage::FieldsOf(), &account);
}

} // namespace game
