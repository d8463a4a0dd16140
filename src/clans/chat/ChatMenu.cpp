/*
 * Adds entries to a player's menu that appear only when it is opened from the chat. Each entry's
 * Validate decides from the ChatMenuContext whether it is offered, looking at the visitor, the
 * line by which the menu was opened and the state of the controller's model. Handle then passes
 * the choice to the controller, except for the kick, which first asks in a dialog and goes to
 * WorldManager. Handle relies on what Validate has established and doesn't check it again.
 */
#include "clans/chat/ChatMenu.h"

#include "clans/chat/ChatTexts.h"
#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/ModChat.pb.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"

namespace chat {
namespace {

using protocol::chat::RoomRight;
using protocol::dic::UserMenuActionDic;

/// Is offered only in the chat.
class ChatMenuElement : public AbstractUserContextMenuElement {
 public:
  // A context from outside the chat makes the pointer cast yield null, so the entry is not offered
  // there. Both overloads with UserMenuContext are final: derived entries fill in only those that
  // take a ChatMenuContext.
  bool Validate(const UserMenuContext& context) const final {
    const auto* chat = dynamic_cast<const ChatMenuContext*>(&context);
    return chat && Validate(*chat);
  }
  // The cast to a reference throws std::bad_cast for another kind of context, so this may only
  // follow a Validate that returned true.
  void Handle(const UserMenuContext& context) final { Handle(dynamic_cast<const ChatMenuContext&>(context)); }

 protected:
  virtual bool Validate(const ChatMenuContext& context) const = 0;
  virtual void Handle(const ChatMenuContext& context) = 0;

  // Compares the visitor records, not user ids, so it relies on the player being represented by
  // the model's ChatUser.
  static bool IsOther(const ChatMenuContext& context) {
    return context.Visitor != context.Controller->Model()->ChatUser;
  }
  // Rights are those of the room that is current at this moment, even if the line came from
  // another one. Without a current room there are no rights.
  static bool HasRight(const ChatMenuContext& context, RoomRight::ChatRoomRights right) {
    const auto room = context.Controller->Model()->CurrentRoom;
    return room && room->HasRight(right);
  }
  static bool IsFavorite(const ChatMenuContext& context) {
    return static_cast<bool>(context.Controller->Model()->TryGetFavorite(context.Visitor->UserId()));
  }
};

// Needs no right of the room, unlike the private message below.
class MessageToUser final : public ChatMenuElement {
  UserMenuActionDic::Actions ActionId() const override { return UserMenuActionDic::SEND_MESSAGE; }
  bool Validate(const ChatMenuContext& context) const override { return IsOther(context); }
  void Handle(const ChatMenuContext& context) override {
    context.Controller->StartWriteMessage(*context.Visitor);
  }
};

class PrivatMessageToUser final : public ChatMenuElement {
  UserMenuActionDic::Actions ActionId() const override { return UserMenuActionDic::SEND_MESSAGE_PRIVATE; }
  bool Validate(const ChatMenuContext& context) const override {
    return HasRight(context, RoomRight::SEND_PRIVATE_MESSAGE) && IsOther(context);
  }
  void Handle(const ChatMenuContext& context) override {
    context.Controller->StartWritePrivateMessage(*context.Visitor);
  }
};

// Shares its test with RemoveFromFavorite, negated, so that for one state of the favourites at
// most one of the two is offered.
class AddToFavoriteContextMenuElement final : public ChatMenuElement {
  UserMenuActionDic::Actions ActionId() const override { return UserMenuActionDic::TO_FAVORITE; }
  bool Validate(const ChatMenuContext& context) const override {
    return IsOther(context) && !IsFavorite(context);
  }
  void Handle(const ChatMenuContext& context) override {
    context.Controller->AddToFavorites(context.Visitor);
  }
};

class RemoveFromFavorite final : public ChatMenuElement {
  UserMenuActionDic::Actions ActionId() const override { return UserMenuActionDic::REMOVE_FROM_FAVORITE; }
  bool Validate(const ChatMenuContext& context) const override {
    return IsOther(context) && IsFavorite(context);
  }
  void Handle(const ChatMenuContext& context) override {
    context.Controller->RemoveFromFavorites(context.Visitor);
  }
};

class ChatReport final : public ChatMenuElement {
  UserMenuActionDic::Actions ActionId() const override { return UserMenuActionDic::CHAT_REPORT; }
  bool Validate(const ChatMenuContext& context) const override {
    const auto& item = context.MessageItem;
    // The item is none when the menu was opened from the list of visitors, so it is tested before
    // its data is read. Id 0 marks lines the client wrote itself, and a line that is already a
    // complaint can't be complained about again.
    return HasRight(context, RoomRight::SEND_COMPLAINT) && item && item->MessageData->Id != 0 &&
           !As<ChatComplaintData>(item->MessageData) && IsOther(context);
  }
  void Handle(const ChatMenuContext& context) override {
    context.Controller->SendComplaint(context.MessageItem);
  }
};

// The only entry here without IsOther: a moderator may reject a complaint whichever visitor the
// menu belongs to.
class RejectReport final : public ChatMenuElement {
  UserMenuActionDic::Actions ActionId() const override { return UserMenuActionDic::REJECT_CHAT_REPORT; }
  bool Validate(const ChatMenuContext& context) const override {
    return context.MessageItem && As<ChatComplaintData>(context.MessageItem->MessageData) &&
           HasRight(context, RoomRight::MODERATE);
  }
  void Handle(const ChatMenuContext& context) override {
    // Dereferenced without a test because Validate has already found a complaint in this line.
    context.Controller->RejectComplaint(*As<ChatComplaintData>(context.MessageItem->MessageData));
  }
};

/// From the player's own isle, whose room is open to whoever is there.
class KickFromIsleContextMenuElement final : public ChatMenuElement {
  UserMenuActionDic::Actions ActionId() const override { return UserMenuActionDic::KICK_FROM_ISLE; }
  bool Validate(const ChatMenuContext& context) const override {
    const auto model = context.Controller->Model();
    // The room counts as the player's own when its number equals his user id. Key.Id is signed and
    // the user id unsigned, hence the cast. A visitor whom the model doesn't hold under his id
    // gets no such entry.
    return model->CurrentRoom &&
           static_cast<uint64_t>(model->CurrentRoom->Key.Id) == model->User()->UserId() && IsOther(context) &&
           model->TryGetVisitor(context.Visitor->UserId());
  }
  void Handle(const ChatMenuContext& context) override {
    // The description and the button's price are both made from this one resource set, so they
    // can't name different sums.
    const auto price = DictExt::GetResourceSetParameter(context.Controller->Model()->DictProvider()->D(),
                                                        "kick_user_from_isle_price");
    const auto args = Make<DialogWindowArgs>();
    args->Title = Title();
    // The nick is text chosen by a player, so it is escaped before it is put into the description.
    args->Description = FillText(GameLocalization::GetValue("CHAT/KICK_FROM_ISLE_DESCRIPTION"),
                                 {{"player", EscapeMarkup(context.Visitor->Nick())},
                                  {"price", ResourceSetExt::ToLocaleString(price)}});
    // Only the id goes into the callback, so the open dialog doesn't keep the menu's context alive
    // through it. WorldManager is looked up when the button is pressed, not when the dialog opens.
    const uint64_t userId = context.Visitor->UserId();
    args->Buttons = {
        {.Label = Title(),
         .Price = PriceHolder{std::make_shared<const Money>(Money::FromResourceSet(price)),
                              Game::Instance()->Get<UserManager>()->Payer()},
         .ButtonCallback =
             [userId](BaseWindow<>&) { Game::Instance()->Get<WorldManager>()->KickFromIsle(userId); }},
        {.Label = DialogWindow::CANCEL_LABEL()}};
    DialogWindow::Show(args);
  }
};

// The array exists for its initialisers: the Add calls run, in this order, when the program's
// static objects are set up. Everything here sits in an unnamed namespace, so no other code can
// refer to it, and the entries exist only if this object file is linked in. A new entry needs its
// own line here.
const bool ARE_KNOWN[] = {
    UserMenu::Add<MessageToUser>(UserMenuPlace::Message),
    UserMenu::Add<PrivatMessageToUser>(UserMenuPlace::PrivateMessage),
    UserMenu::Add<AddToFavoriteContextMenuElement>(UserMenuPlace::AddToFavorite),
    UserMenu::Add<RemoveFromFavorite>(UserMenuPlace::RemoveFromFavorite),
    UserMenu::Add<ChatReport>(UserMenuPlace::ChatReport),
    UserMenu::Add<RejectReport>(UserMenuPlace::RejectReport),
    UserMenu::Add<KickFromIsleContextMenuElement>(UserMenuPlace::KickFromIsle),
};

}  // namespace
}  // namespace chat
