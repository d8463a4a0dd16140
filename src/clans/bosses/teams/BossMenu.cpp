/*
 * Adds an entry to the user menu that removes a helper from the player's own team, and opens that
 * menu for a team member. ShowMenu wraps the member in a BossMenuContext; the entry's Validate
 * recognises this context, and Handle passes the kick to the boss's controller.
 */
#include "clans/bosses/teams/BossMenu.h"

#include "clans/bosses/Bosses.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "protocol/DicInterface.pb.h"
#include "ui/canvas/ContextMenu.h"

namespace boss {
namespace {

using protocol::dic::UserMenuActionDic;

/// Of the player's own team, for its helpers.
class RemoveFromTeamElement final : public AbstractUserContextMenuElement {
  UserMenuActionDic::Actions ActionId() const override { return UserMenuActionDic::REMOVE_FROM_MERCENARY; }

  bool Validate(const UserMenuContext& context) const override {
    // A context of another kind gives null here, and the entry then doesn't apply.
    const auto* boss = dynamic_cast<const BossMenuContext*>(&context);
    const auto instance = boss ? InstanceOf(*boss) : Ref<BossInstance>();
    const auto team = instance ? instance->Model()->MyTeam() : Ref<TeamData>();
    return team && team->TeamId() == boss->TeamMemberData->TeamId &&
           team->GetAssistantById(boss->TeamMemberData->UserId());
  }

  void Handle(const UserMenuContext& context) override {
    // The reference cast throws on any other context, so it relies on Validate having accepted
    // this one.
    const auto& boss = dynamic_cast<const BossMenuContext&>(context);
    if (const auto instance = InstanceOf(boss)) {
      instance->Controller()->KickAssistant(boss.TeamMemberData->UserId());
    }
  }

  static Ref<BossInstance> InstanceOf(const BossMenuContext& context) {
    return Game::Instance()->Get<Bosses>()->Model()->GetBoss(context.TeamMemberData->InstanceId);
  }
};

// Registers the entry during static initialisation; the constant is there to run the call.
const bool IS_KNOWN = UserMenu::Add<RemoveFromTeamElement>(UserMenuPlace::RemoveFromTeam);

}  // namespace

void ShowMenu(const Ref<AbstractTeamMember>& member, const Vector2& place) {
  IApp::Instance().ContextMenuController().Show<IContextMenu<Ref<UserMenuContext>>>(
      ContextMenuId::Users, Make<BossMenuContext>(member), place);
}

}  // namespace boss
