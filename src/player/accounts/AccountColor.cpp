/*
 * Picks a colour by the account's id and gives the object the look with that colour as its suffix.
 */
#include "player/accounts/AccountColor.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "protocol/DicPlayer.pb.h"
#include "session/accounts/AccountDataDecorator.h"

using protocol::dic::AccountDic;

namespace {

const char* ColorOf(uint32_t accountId) {
  switch (accountId) {
    case AccountDic::BATTLE_ACCOUNT:
      return "red";
    case AccountDic::MANUFACTURE_ACCOUNT:
      return "blue";
    case AccountDic::MARKET_ACCOUNT:
      return "green";
    // An id without a case of its own still gets a colour, so "art" becomes "art-violet" and the
    // name of the look is never left without a suffix.
    default:
      return "violet";
  }
}

}  // namespace

void SetAccountLook(SceneObject& object, const std::string& look, const AccountDataDecorator& account) {
  object.GetRect().SetLook(look + "-" + ColorOf(account.Id()));
}
