/*
 * Finds the titles, descriptions and icons of colossus rating rows, whose content sits under kind
 * numbers taken from three other message types. The named getters look up one kind of rating,
 * while GetTitle, GetDescription and GetIcon try the three in turn. The protobuf headers are
 * included here because the header only forward-declares the row type.
 */
#include "data/rows/DicColossusExt.h"

#include "protocol/Common.pb.h"
#include "protocol/DicColossus.pb.h"

using protocol::dic::ColossusRatingDic;
using Heroes = protocol::dic::ColossusHeroesRatingDic;
using Clans = protocol::dic::ColossusSeasonRatingDic;
using Scores = protocol::dic::ColossusBattleHistoryScoresDic;

namespace {

/// Also if it is "".
std::string FirstText(const ColossusRatingDic& row, std::initializer_list<uint32_t> kinds) {
  for (const uint32_t kind : kinds) {
    if (const std::string* text = protocol::FindText(row.messages(), kind)) {
      // Presence decides, not content: if the heroes' name is "" and the clans' name is "Cup",
      // GetTitle returns "" and does not reach the clans.
      return *text;
    }
  }
  // An empty result can thus mean either no entry or an empty one.
  return {};
}

}  // namespace

namespace ColossusRatingDicExt {

std::string GetHeroesRatingTitle(const ColossusRatingDic& row) { return TextOf(row, Heroes::NAME); }
std::string GetClanRatingTitle(const ColossusRatingDic& row) { return TextOf(row, Clans::NAME); }
std::string GolossusBattleHistoryScoreTitle(const ColossusRatingDic& row) {
  return TextOf(row, Scores::NAME);
}

std::string GetHeroesRatingDescription(const ColossusRatingDic& row) {
  return TextOf(row, Heroes::DESCRIPTION);
}
std::string GetClanRatingDescription(const ColossusRatingDic& row) { return TextOf(row, Clans::DESCRIPTION); }
std::string GolossusBattleHistoryScoreDescription(const ColossusRatingDic& row) {
  return TextOf(row, Scores::DESCRIPTION);
}

std::string GetHeroesRatingIcon(const ColossusRatingDic& row) { return AssetOf(row, Heroes::ICON); }
std::string GetClanRatingIcon(const ColossusRatingDic& row) { return AssetOf(row, Clans::ICON); }
std::string GolossusBattleHistoryScoreIcon(const ColossusRatingDic& row) {
  return AssetOf(row, Scores::ICON);
}

std::string GetTitle(const ColossusRatingDic& row) {
  // Unlike the two getters below, this one starts with the heroes, which matters only for a row
  // holding more than one kind.
  return FirstText(row, {Heroes::NAME, Clans::NAME, Scores::NAME});
}
std::string GetDescription(const ColossusRatingDic& row) {
  return FirstText(row, {Clans::DESCRIPTION, Heroes::DESCRIPTION, Scores::DESCRIPTION});
}
std::string GetIcon(const ColossusRatingDic& row) {
  // FirstFilled gets strings, not pointers, so all three lookups run whichever icon is picked.
  return FirstFilled(FirstFilled(GetClanRatingIcon(row), GetHeroesRatingIcon(row)),
                     GolossusBattleHistoryScoreIcon(row));
}

}  // namespace ColossusRatingDicExt
