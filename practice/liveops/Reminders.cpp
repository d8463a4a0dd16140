// What the player wants to be reminded of.

#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModNotifier.pb.h"

using namespace protocol::notifier;
using practice::GameServer;

namespace {

/// The groups that he has changed.
struct Reminders {
  // By group id, whether it is enabled. A group that he never touched has no entry, so Tell
  // doesn't mention it.
  std::map<uint32_t, bool> groups;
};

const practice::PlayerKept<Reminders> KEPT("reminders", [](practice::Fields& fields, Reminders& reminders) {
  fields("groups", reminders.groups);
});

void Tell(GameServer& server, GetGroupsCmd_Ans& answer) {
  for (const auto& [group, isEnabled] : server.Remembered<Reminders>().groups) {
    auto& settings = *answer.add_settings();
    settings.set_group_id(group);
    settings.set_enabled(isEnabled);
  }
}

const practice::PlayerScript REMINDERS([](GameServer& server) {
  using protocol::consts::NOTIFIER;
  server.On(NOTIFIER, GET_GROUPS, Tell);
  server.On(NOTIFIER, UPDATE_GROUPS,
            [](GameServer& server, const UpdateGroupsCmd& request, GetGroupsCmd_Ans&) {
              // Changes the groups that the request names and leaves the others as they were. If
              // one is named twice, the later entry holds. The answer stays empty, so a client
              // that wants the whole list has to ask with GET_GROUPS.
              for (const auto& settings : request.settings()) {
                server.Remembered<Reminders>().groups[settings.group_id()] = settings.enabled();
              }
            });
});

}  // namespace
