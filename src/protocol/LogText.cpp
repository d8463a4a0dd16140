/*
 * Renders a message as JSON for the log without touching the caller's object: a copy is made, its
 * set secret texts are overwritten, and the copy is printed. Field traversal comes from
 * ForEachSetField, which also descends into nested messages.
 */
#include "protocol/LogText.h"

#include <google/protobuf/util/json_util.h>

#include <algorithm>
#include <memory>
#include <string_view>

#include "protocol/SetFields.h"

namespace protocol {
namespace {

using namespace google::protobuf;

// A bare name is secret in every message.
constexpr std::string_view SECRETS[] = {
    "auth_key",
    "email",
    "hash_base",
    "id_token",
    "json_payload",
    "msg",
    "provider_user_id",
    "session_id",
    "signature",
    "token",
    "protocol.auth2.OTPCodeGetCmd.Ans.code",
    "protocol.auth2.OTPTokenGenCmd.code",
    "protocol.chat.ChatMessage.text",
};

// Matches the short name, then the full one. So "protocol.chat.ChatMessage.text" hides only that
// field, and a text field of another message stays readable.
bool IsSecret(const FieldDescriptor& field) {
  return field.type() == FieldDescriptor::TYPE_STRING &&
         (std::ranges::find(SECRETS, field.name()) != std::end(SECRETS) ||
          std::ranges::find(SECRETS, field.full_name()) != std::end(SECRETS));
}

}  // namespace

std::string LogText(const Message& message) {
  std::unique_ptr<Message> shown(message.New());
  shown->CopyFrom(message);
  ForEachSetField(*shown, [](Message& owner, const FieldDescriptor& field) {
    if (!IsSecret(field)) return;
    const Reflection& reflection = *owner.GetReflection();
    // Clearing first matters for lists: three tokens shrink to a single "***", so not even their
    // number shows.
    reflection.ClearField(&owner, &field);
    if (field.is_repeated())
      reflection.AddString(&owner, &field, "***");
    else
      reflection.SetString(&owner, &field, "***");
  });
  std::string text;
  const util::Status status = util::MessageToJsonString(*shown, &text);
  return status.ok() ? text : status.ToString();
}

}  // namespace protocol
