#pragma once

#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "tests/net/ScriptedConnection.h"

/// What a call sends: the command's name in the log, and the request's fields as JSON.
template <class S>
struct RequestCase {
  void (*call)(S& service);
  std::string name;
  std::string fields;
};

/// Checks the tables of a service: `ExpectRequests<PetsService>({{[](auto& pets) { pets.Feed(42, {7}); },
/// "Feed", R"({"petId":"42","food":[7]})"}});`
class ServiceCases : public testing::Test {
 protected:
  /// A command without a message has no fields, "".
  template <class S>
  void ExpectRequests(const std::vector<RequestCase<S>>& cases) {
    const Ref<S> service = ServiceFactory::GetService<S>();
    for (const auto& [call, name, fields] : cases) {
      connection->sent.clear();
      call(*service);
      ASSERT_EQ(connection->sent.size(), 1) << name;
      ExpectCommand(*connection->sent[0], service->ServiceId(), name, fields);
    }
  }

  /// Sends the service every push of its module and expects it to take each as the message that it is.
  template <class S>
  void ExpectTakesPushes() {
    PushAll(ServiceFactory::GetService<S>()->ServiceId());
  }

  TestEngine test;
  Ref<ScriptedConnection> connection = Make<ScriptedConnection>();
  ServiceFactory factory{connection, Make<AppScope>()};

 private:
  void ExpectCommand(const SrvCommand& command, int module, const std::string& name,
                     const std::string& fields);
  void PushAll(int module);
};
