#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Object.h"

class UserData;
namespace protocol::dic {
enum UserMenuActionDic_Actions : int;
}

/// For whom a player's menu is opened. Chat and teams derive their own, with what their actions need.
///
///     IApp::Instance().ContextMenuController().Show<IContextMenu<Ref<UserMenuContext>>>(
///         ContextMenuId::Users, Make<UserMenuContext>(user), data.position);
class UserMenuContext : public Object {
 public:
  explicit UserMenuContext(Ref<UserData> user) : User(std::move(user)) {}

  const Ref<UserData> User;
};

/// Something that can be done about a player, as a button of his menu.
class AbstractUserContextMenuElement : public Object {
 public:
  /// By which the static data names it.
  virtual protocol::dic::UserMenuActionDic_Actions ActionId() const = 0;
  /// Whether it can be done with him now.
  virtual bool Validate(const UserMenuContext& context) const = 0;
  virtual void Handle(const UserMenuContext& context) = 0;

  /// Reads how the static data shows it.
  void Setup();
  const std::string& Title() const { return _title; }
  const std::string& IconAssetId() const { return _iconAssetId; }
  /// Its place in the menu from 1; 0 is none.
  uint32_t Position() const { return _position; }

 private:
  std::string _title;
  std::string _iconAssetId;
  uint32_t _position = 0;
};

/// The order counts: of two for the same button that are both offered the first one gets it.
enum class UserMenuPlace {
  Profile,
  VisitIsle,
  SendGift,
  AddToFavorite,
  RemoveFromFavorite,
  PrivateMessage,
  Message,
  ChatReport,
  RejectReport,
  RemoveFromTeam,
  KickFromIsle,
};

/// All that can be done about a player. An action is a class in the feature that it belongs to, whose source
/// puts it into its place:
///
///     class SendGift final : public AbstractUserContextMenuElement { ... };
///     const bool IS_KNOWN = UserMenu::Add<SendGift>(UserMenuPlace::SendGift);
class UserMenu final {
 public:
  using Elements = std::vector<Ref<AbstractUserContextMenuElement>>;

  template <class Element>
  static bool Add(UserMenuPlace place) {
    return Add(place, [] { return Ref<AbstractUserContextMenuElement>(Make<Element>()); });
  }

  /// New ones, in their order: those that are offered for him.
  static Elements GetElements(const UserMenuContext& context);

 private:
  static bool Add(UserMenuPlace place, std::function<Ref<AbstractUserContextMenuElement>()> make);
};
