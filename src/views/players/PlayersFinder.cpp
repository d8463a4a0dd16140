/*
 * Supplies the orders for a list of players, and the lower-case texts that PlayersFinder compares.
 * Nicks and typed text are lowered by the same culture, so letter case doesn't matter.
 */
#include "views/players/PlayersFinder.h"

#include "engine/text/CultureInfo.h"
#include "protocol/Common.pb.h"

COMPONENT(PlayersSort);

std::vector<Ref<PlayersSort::Comparer>> PlayersSort::GetComparers() {
  return {UserDataComparers::ByNick(), UserDataComparers::ByCult(), UserDataComparers::ByLevel()};
}

std::string detail::NickToLower(const protocol::UserInfo* player) {
  return player ? CultureInfo::Current().ToLower(player->nick()) : std::string();
}

std::string detail::SearchedText(const std::string& typed) {
  constexpr const char* SPACE = " \t";
  const size_t begin = typed.find_first_not_of(SPACE);
  // Cuts the blanks at both ends: in "  Ann " begin is 2 and the last letter is at 4, which gives
  // 3 characters, "ann". Blank input gives "", which is found in every nick.
  return begin == typed.npos
             ? std::string()
             : CultureInfo::Current().ToLower(typed.substr(begin, typed.find_last_not_of(SPACE) - begin + 1));
}
