#pragma once

#include "clans/bosses/teams/TeamData.h"
#include "engine/Geometry.h"
#include "views/players/UserMenu.h"

namespace boss {

/// Opens the menu of somebody in a team, which adds what can be done there.
class BossMenuContext final : public UserMenuContext {
 public:
  explicit BossMenuContext(const Ref<AbstractTeamMember>& member)
      : UserMenuContext(member->UserData()), TeamMemberData(member) {}

  const Ref<AbstractTeamMember> TeamMemberData;
};

/// At this place of the screen.
void ShowMenu(const Ref<AbstractTeamMember>& member, const Vector2& place);

}  // namespace boss
