/*
 * Orders players by nick, level and cult. The three comparers share one class and differ in the
 * order of their keys, which `Compare` asks in turn until one tells the players apart. Two players
 * of level 7 with the cults 2 and 5 give -1 by `ByLevel`, and their nicks aren't looked at.
 */
#include "framework/users/UserDataComparers.h"

#include <array>
#include <compare>

#include "engine/text/CultureInfo.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"

using protocol::UserInfo;

namespace {

// Takes the place of a subtraction, whose result could overflow or wrap.
int Sign(std::strong_ordering order) { return (order > 0) - (order < 0); }

int CompareNick(const UserInfo& a, const UserInfo& b) {
  return CultureInfo::Current().Compare(a.nick(), b.nick());
}
int CompareLevel(const UserInfo& a, const UserInfo& b) { return Sign(a.level() <=> b.level()); }
int CompareCult(const UserInfo& a, const UserInfo& b) { return Sign(a.cult_id() <=> b.cult_id()); }

/// By several keys, each deciding where those before it are equal.
class UserComparer final : public UserDataComparers::Comparer {
 public:
  using Keys = std::array<int (*)(const UserInfo&, const UserInfo&), 3>;

  // `title` is kept as a pointer and must outlive the comparer, as the literals below do. `keys`
  // needs all three functions: a place left out would be null, and `Compare` would call it.
  UserComparer(const char* title, Keys keys) : _title(title), _keys(keys) {}

  int Compare(const UserInfo* const& a, const UserInfo* const& b) const override {
    int order = 0;
    // A null player ends the loop before any key reads it, and the result stays 0.
    for (size_t i = 0; i < _keys.size() && order == 0 && a && b; ++i) {
      order = _keys[i](*a, *b);
    }
    return order;
  }
  std::string Title() const override { return GameLocalization::GetTranslation(_title); }

 private:
  const char* _title;
  Keys _keys;
};

}  // namespace

Ref<UserDataComparers::Comparer> UserDataComparers::ByNick() {
  return Make<UserComparer>("SORT/USER/BY_NICK", UserComparer::Keys{CompareNick, CompareLevel, CompareCult});
}
Ref<UserDataComparers::Comparer> UserDataComparers::ByLevel() {
  return Make<UserComparer>("SORT/USER/BY_LEVEL", UserComparer::Keys{CompareLevel, CompareCult, CompareNick});
}
Ref<UserDataComparers::Comparer> UserDataComparers::ByCult() {
  return Make<UserComparer>("SORT/USER/BY_CULT", UserComparer::Keys{CompareCult, CompareLevel, CompareNick});
}
