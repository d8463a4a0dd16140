/*
 * Compares a recorded command with the protocol's own tables, and feeds a service its module's
 * pushes. Both look up message types by module and number.
 */
#include "tests/net/services/ServiceCases.h"

#include <google/protobuf/util/json_util.h>

#include "protocol/Modules.h"
#include "protocol/Wire.h"

using google::protobuf::Message;

void ServiceCases::ExpectCommand(const SrvCommand& command, int module, const std::string& name,
                                 const std::string& fields) {
  EXPECT_EQ(command.Name, name);
  EXPECT_EQ(command.ServiceId, module) << name;
  const protocol::Exchange exchange = protocol::FindExchange(module, command.CommandId);
  // Stops here on a missing answer type, since the next line dereferences it. Only this function
  // returns; the caller's table goes on.
  ASSERT_TRUE(exchange.answer) << name;
  EXPECT_EQ(command.AnswerType()->GetDescriptor(), exchange.answer->GetDescriptor()) << name;

  std::string sent;
  if (exchange.request) {
    const std::unique_ptr<Message> request(exchange.request->New());
    EXPECT_TRUE(protocol::ReadMessage(command.Payload, *request)) << name;
    // Parsing the payload back into the request type lets the fields be compared as JSON instead
    // of bytes.
    EXPECT_TRUE(google::protobuf::util::MessageToJsonString(*request, &sent).ok());
  } else {
    EXPECT_EQ(command.Payload, "") << name;
  }
  EXPECT_EQ(sent, fields) << name;
}

void ServiceCases::PushAll(int module) {
  const auto* pushes = protocol::FindPushes(module);
  ASSERT_TRUE(pushes);
  for (int i = 0; i < pushes->value_count(); ++i) {
    const int push = pushes->value(i)->number();
    const Message* type = protocol::FindPushMessage(module, push);
    // A push without a message type is still sent, with a null message.
    const std::shared_ptr<Message> message(type ? type->New() : nullptr);
    EXPECT_NO_THROW(
        connection->PushEvent({static_cast<int16_t>(module), static_cast<uint32_t>(push), message, ""}))
        << protocol::PushName(module, push);
  }
}
