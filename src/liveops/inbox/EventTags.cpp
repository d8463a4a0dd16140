/*
 * Cuts a letter's flat list of numbers into tags and answers what a named value of such a tag
 * reads or shows. Create walks the type's tag sequence and gives each tag as many numbers as its
 * row asks for. GetValue checks the name against that row and hands a Question to the function
 * that the Answers table holds for the kind. The function returns words, or adds a picture and
 * returns an empty text; no value at all means that it doesn't know the name. Both methods use the
 * same table, so a kind that Create accepts can be answered.
 */
#include "liveops/inbox/EventTags.h"

#include <algorithm>
#include <map>

#include "data/collections/CollectionData.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicColossusExt.h"
#include "data/rows/DicIslesExt.h"
#include "data/rows/DicOptionsExt.h"
#include "data/rows/MedalAprs.h"
#include "data/tables/DictExt.h"
#include "engine/scene/Templates.h"
#include "engine/text/Format.h"
#include "framework/Debug.h"
#include "framework/text/TimeUtils.h"
#include "liveops/inbox/AprTagView.h"
#include "liveops/inbox/GameEventsModel.h"
#include "liveops/inbox/TakeOption.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModEvents.pb.h"
#include "protocol/Names.h"
#include "ui/assets/GameImage.h"
#include "views/collections/CollectionView.h"
#include "views/info/SpellItem.h"
#include "views/items/ArtikulView.h"
#include "views/medals/MedalView.h"

using namespace protocol::dic;
using protocol::consts::Resources;

namespace {

/// What a tag is asked.
struct Question {
  // The question holds references, so it is valid only during the GetValue call that builds it.
  const EventTag& Tag;
  std::string_view Name;
  const GameEventData& Letter;
  SceneObject* Pictures;
  const IDictProvider& Provider;
  const Dicts& D;

  // The tag's numbers; an id is mostly the first.

  uint32_t Id() const { return Tag.Number(0); }
  uint32_t Second() const { return Tag.Number(1); }
  uint32_t Last() const { return Tag.LastNumber(); }

  /// One more picture in the letter; none if only words are wanted.
  template <class T>
  Ref<T> AddPicture(std::string_view name) const {
    // "BuildingTagView" becomes "Prefabs/UI/GameEvents/BuildingTagView".
    const std::string path = "Prefabs/UI/GameEvents/" + std::string(name);
    return Pictures ? CopyOf(Templates::Get().Find<T>(path), Pictures) : Ref<T>();
  }
  std::string ShowAsset(std::string_view name, const std::string& assetId) const {
    // An empty asset id adds no picture at all, instead of an image without content.
    if (const auto picture = assetId.empty() ? Ref<GameImage>() : AddPicture<GameImage>(name)) {
      picture->SetAssetId(assetId);
    }
    // This is an empty string, not a missing Value: the name counts as answered, though there are
    // no words for it. In the functions below that return Value, the same braces mean that the
    // name is unknown.
    return {};
  }
  std::string ShowLook(uint32_t medalId, const Ref<AprDicWrapper>& look, InteractiveBehavior mode) const {
    if (const auto view = look ? AddPicture<AprTagView>("AprTagView") : Ref<AprTagView>()) {
      view->MedalId = medalId;
      view->SetMode(mode);
      view->SetData(look);
    }
    return {};
  }
  std::string ShowMedal(uint32_t medalId) const {
    if (const auto view = AddPicture<MedalView>("MedalTagView")) {
      view->SetData(Provider.WrappersStorage()->MedalsDicStorage->GetWrapper(medalId));
    }
    return {};
  }
};

/// None: this kind has no word for the name.
using Value = std::optional<std::string>;
using Answer = Value (*)(const Question&);

template <class T>
std::string TitleOf(const Row<T>& row) {
  // Chosen at compile time: a row type with a TITLE field uses it, and any other must have NAME.
  if constexpr (requires { T::TITLE; }) {
    return row ? TextOf(*row, T::TITLE) : "";
  } else {
    return row ? TextOf(*row, T::NAME) : "";
  }
}
// An array with static storage, because a string literal can't be a template argument of AskTitle.
constexpr char NOTHING[] = "";
/// The title of a row, or what the letter says without one.
template <class T>
std::string TitleOr(const Row<T>& row, const char* text, uint32_t id) {
  return row ? TitleOf(row) : Compose(text, {id});
}

Value AskBuilding(const Question& q) {
  // The first number is the id of a view row, and the building's type and level are read from that
  // row. Without the row each name gets an empty text.
  const auto view = DictExt::GetUserBuildingViewsDic(q.D, q.Id());
  if (!view) {
    return "";
  }
  return q.Name == "building_title"   ? TitleOf(DictExt::GetUserBuildingTypeDic(q.D, view->type_id()))
         : q.Name == "building_level" ? ToText(view->level())
         : q.Name == "building_view"
             ? Value(q.ShowAsset("BuildingTagView", UserBuildingViewsDicExt::GetMiniatureAssetId(*view)))
             : Value();
}

Value AskClanBuilding(const Question& q) {
  if (q.Name == "clan_building_title") {
    return TitleOf(DictExt::GetClanBuildingTypeDic(q.D, q.Id()));
  }
  if (q.Name == "clan_building_level") {
    // Unlike AskBuilding, the level is the letter's own second number; no row is needed for it.
    return ToText(q.Second());
  }
  if (q.Name == "clan_building_view") {
    const auto view = DictExt::GetClanBuildingView(q.D, q.Id(), q.Second(), q.Tag.Number(2));
    return q.ShowAsset("BuildingTagView", view ? ClanBuildingViewDicExt::GetMiniatureAssetId(*view) : "");
  }
  return {};
}

Value AskSpell(const Question& q) {
  const auto spell = DictExt::GetSpell(q.D, q.Id());
  if (q.Name == "spell_title") {
    return TitleOf(spell);
  }
  if (q.Name == "spell_level") {
    return ToText(q.Second());
  }
  if (q.Name == "spell_view") {
    // Null if the spell is unknown or only words are wanted; both end in the same empty text.
    if (const auto view = spell ? q.AddPicture<SpellItem>("SpellTagView") : Ref<SpellItem>()) {
      view->Init(Make<SpellItemArgs>(*spell, q.Second()));
    }
    return "";
  }
  return {};
}

Value AskView(const Question& q) {
  if (q.Name == "view_title") {
    return TitleOf(DictExt::GetMedalDic(q.D, q.Id()));
  }
  if (q.Name == "view_view") {
    const auto& users = q.Letter.Model()->SourcesUsers;
    // The sender is the letter's first source. With no source, or one that isn't among
    // SourcesUsers, the search ends at end() and the look is taken for the player's own. So source
    // 12 with an entry shows the look that fits user 12 and can't be pressed; without an entry it
    // shows the player's, and a press opens the info window.
    const auto sender =
        q.Letter.Info().sources().empty() ? users.end() : users.find(q.Letter.Info().sources(0));
    const bool isOwn = sender == users.end();
    const auto& user = isOwn ? *q.Letter.Model()->User() : *sender->second;
    return q.ShowLook(q.Id(), aprs::AprData::GetAppropriateApr(q.Id(), user, q.Provider),
                      // The player's own looks are all that there is a window for.
                      isOwn ? InteractiveBehavior::Default : InteractiveBehavior::NonInteractable);
  }
  // Known, but without words: the empty text keeps GetValue from reporting the name as not
  // implemented.
  return q.Name == "view_reward" ? Value("") : Value();
}

Value AskItem(const Question& q) {
  if (q.Name == "artikul_title") {
    return TitleOf(DictExt::GetArtikul(q.D, q.Id()));
  }
  if (q.Name == "artikul_view") {
    if (const auto view = q.AddPicture<ArtikulView>("ArtikulTagView")) {
      view->SetData(ArtikulData::Create(q.Id(), q.Provider));
    }
    return "";
  }
  return {};
}

Value AskMedal(const Question& q) {
  const auto medal = DictExt::GetMedalDic(q.D, q.Id());
  // A medal that isn't in the static data gives an empty title, rank 0 and no picture.
  return q.Name == "medal_title"  ? TitleOf(medal)
         : q.Name == "medal_rank" ? ToText(medal ? medal->rank_id() : 0)
         : q.Name == "medal_view" ? Value(medal ? q.ShowMedal(q.Id()) : "")
                                  : Value();
}

Value AskCollectionPart(const Question& q) {
  const auto medal = DictExt::GetMedalDic(q.D, q.Id());
  if (q.Name != "collection_part_view" || !medal) {
    // Two cases meet here: the right name without a medal is answered with nothing to show, and a
    // wrong name isn't answered.
    return q.Name == "collection_part_view" ? Value("") : Value();
  }
  const auto& user = *q.Letter.Model()->User();
  // The look depends on the player's cult and gender. If the medal brings none for them, the medal
  // itself is shown instead.
  const auto look = MedalDicExt::TryGetApr(*medal, q.Provider, user.CultId(), user.Gender());
  if (!look) {
    return q.ShowMedal(q.Id());
  }
  if (const auto view = q.AddPicture<AprViewSmall>("AprSmallTagView")) {
    view->SetData(look);
  }
  return "";
}

Value AskCollection(const Question& q) {
  const auto collection = DictExt::GetCollectionsDic(q.D, q.Id());
  if (q.Name == "collection_title") {
    return TitleOf(collection);
  }
  if (q.Name == "collection_rank") {
    return ToText(q.Second());
  }
  if (q.Name == "collection_view") {
    const auto view =
        collection ? q.AddPicture<CollectionIconView>("CollectionTagView") : Ref<CollectionIconView>();
    if (view) {
      const auto data = CollectionDataFactory(q.D).Create(collection);
      // The rank has to be set first, because the view is given CurrentRank as read back from the
      // data.
      data->SetRank(q.Second());
      view->SetData(data, q.Letter.Model()->User(), data->CurrentRank());
    }
    return "";
  }
  return {};
}

Value AskIsle(const Question& q) {
  if (q.Name != "isle_view") {
    return {};
  }
  // The tag names a medal, not an isle. The isle's id is the first parameter of the medal's
  // ISLE_REWARD: last number 30 finds medal 30, and a reward with params 4 leads to isle 4. If a
  // step fails, the asset id stays empty and no picture is added.
  const auto medal = DictExt::GetMedalDic(q.D, q.Last());
  const auto* reward =
      medal ? RewardInfoExt::GetRewardInfoByType(medal->rewards(), protocol::consts::ISLE_REWARD) : nullptr;
  const auto isle = reward && reward->params_size() > 0
                        ? DictExt::GetIsleInfoDicByIsleId(q.D, reward->params(0))
                        : Row<IsleInfoDic>();
  return q.ShowAsset("IsleTagView", isle ? IsleInfoDictExt::GetBackgroundImageAssetId(*isle) : "");
}

Value AskBoss(const Question& q) {
  // The last number leads to the boss type, that to its monster, and the monster to its look; a
  // gap on the way gives an empty title or no picture.
  const auto type = DictExt::GetBossTypeDic(q.D, q.Tag.LastNumber<int32_t>());
  const auto monster = type ? DictExt::GetMonsterDic(q.D, type->monster_id()) : Row<MonsterDic>();
  if (q.Name == "boss_title") {
    return TitleOf(monster);
  }
  if (q.Name == "boss_view") {
    const auto look = monster ? q.Provider.WrappersStorage()->AprDicStorage->GetWrapper(monster->apr_id())
                              : Ref<AprDicWrapper>();
    // There is no medal behind this look, hence 0. AprTagView reads MedalId only in Default mode,
    // so the number isn't used here.
    return q.ShowLook(0, look, InteractiveBehavior::NonInteractable);
  }
  return {};
}

Value AskColossus(const Question& q) {
  const auto colossus = DictExt::GetColossusDic(q.D, q.Last());
  return q.Name == "colossus_title" ? TitleOf(colossus)
         : q.Name == "colossus_view"
             ? Value(q.ShowAsset("ColossusTagView", colossus ? ColossusDicExt::GetEventIcon(*colossus) : ""))
             : Value();
}

Value AskResources(const Question& q) {
  if (q.Name != "resource_set") {
    return {};
  }
  protocol::ResourceSet set;
  // The place in the list decides the resource: numbers 100, 0, 5 set resource 1 to 100, 2 to 0
  // and 3 to 5. Numbers beyond COLOSSUS_FRAGMENTS are ignored, and a shorter list leaves the rest
  // unset.
  for (size_t i = 0; i < std::min<size_t>(q.Tag.Numbers.size(), protocol::consts::COLOSSUS_FRAGMENTS); ++i) {
    ResourceSetExt::SetValue(set, static_cast<Resources>(i + 1), q.Tag.Numbers[i]);
  }
  return ResourceSetExt::ToLocaleString(set);
}

Value AskOption(const Question& q) {
  const auto type = static_cast<OptionTypesDic::OptionType>(q.Tag.Number<int32_t>(0));
  // The lambda is generic because each option type has its own row type, and the field constants
  // are taken from that type. It must cope with a null row, which gives the same message for each
  // name.
  return TakeOption(q.D, type, q.Second(), [&](const auto& row) -> Value {
    using Option = std::remove_cvref_t<decltype(*row)>;
    return !row                                   ? Compose("Option Type: {0}, Id: {1} Not Found In Dicts",
                                                            {protocol::ProgramName(type), q.Second()})
           : q.Name == "option_title"             ? TextOf(*row, Option::PURCHASE_TITLE)
           : q.Name == "option_event_promo_title" ? TextOf(*row, Option::EVENT_PROMO_TITLE)
           : q.Name == "option_event_promo_description" ? Value(TextOf(*row, Option::EVENT_PROMO_DESCRIPTION))
                                                        : Value();
  });
}

Value AskMilestone(const Question& q) {
  const auto event = DictExt::TryGetGameEventDic(q.D, q.Id());
  // Checked before the name, so a missing event gives this message whichever value was asked for.
  if (!event) {
    return Compose("Evt {0} Not Found In dict", {q.Id()});
  }
  if (q.Name == "game_event_title") {
    return TitleOf(event);
  }
  if (q.Name != "event_milestone_title") {
    return {};
  }
  const auto number = q.Tag.Number<int32_t>(1);
  // Milestones count from 1 in the letter and from 0 in the row. With three of them, number 3
  // reads index 2, while 0 and 4 get the message.
  if (number < 1 || number > event->milestones_size()) {
    return Compose("Evt: {0} Milestone_number: {1} problem. Evt.milestones.Count: {2}",
                   {q.Id(), number, event->milestones_size()});
  }
  return TextOf(event->milestones(number - 1), GameEventDic::Milestone::TITLE);
}

Value AskString(const Question& q) {
  const auto& strings = q.Letter.Info().str_params();
  // Positions count from 1, so number 2 reads index 1 and number 0 becomes -1, which fails the
  // range check. The 64-bit type keeps the subtraction from overflowing at the smallest int32_t.
  // The name isn't looked at.
  const int64_t index = int64_t{q.Tag.LastNumber<int32_t>()} - 1;
  return index >= 0 && index < strings.size()
             ? strings[static_cast<int>(index)]
             : Compose("Error in StringTag_44 IndexInStringParams {0} not in bounds StrParams {1}",
                       {index, strings.size()});
}

/// The letter brings a text in each language, one behind the other.
Value AskLocale(const Question& q) {
  if (q.Name != "string") {
    return {};
  }
  const auto& strings = q.Letter.Info().str_params();
  const int64_t language = int64_t{q.D->locale_id()} - 1;
  // The number is the position of the first language's text, and the locale moves on from there;
  // both count from 1. Number 4 with locale 3 gives 4 - 1 + 2 = 5, the sixth string. With only
  // five strings the message is returned.
  const int64_t index = int64_t{q.Tag.Number<int32_t>(0)} - 1 + language;
  return index >= 0 && index < strings.size()
             ? strings[static_cast<int>(index)]
             : Compose("Error in {0} index {1} not in bounds StrParams {2}. Locale id = {3}",
                       {"LocaleTag_50", index, strings.size(), language});
}

Value AskTime(const Question& q) {
  const auto millis = q.Tag.Number<int64_t>(0);
  return q.Name == "timestamp"
             ? TimeUtils::DateTimeFormat(static_cast<uint64_t>(std::max<int64_t>(millis, 0)))
         : q.Name == "timestamp_rel"
             ? Value(TimeUtils::Format(static_cast<double>(millis - TimeUtils::UnixTimestampMilliseconds()) /
                                       1000))
             : Value();
}

Value AskProfession(const Question& q) {
  return q.Name == "profession_title"
             ? TitleOr(DictExt::GetProfessionDic(q.D, q.Id()), "ProfessionDic Id: {0} Not Found", q.Id())
         : q.Name == "profession_level" ? Value(ToText(q.Second()))
                                        : Value();
}

/// Kinds that are only a title: for each name that the static data lists, or for one.
template <auto FIND>
Value AskTitle(const Question& q) {
  // The name needs no check here, because GetValue lets through only those that the tag's row
  // lists.
  return TitleOf(FIND(q.D, q.Last()));
}
template <auto FIND, const char* NAME, const char* MISSING = NOTHING>
Value AskTitle(const Question& q) {
  // A wrong name gives no value, whereas a missing row gives the MISSING text, which is empty
  // unless the table names another. The comparison is by content, not by address.
  return q.Name == NAME ? Value(TitleOr(FIND(q.D, q.Last()), MISSING, q.Last())) : Value();
}

constexpr char ACCOUNT[] = "account";
constexpr char TOURNAMENT[] = "tournament_type";
constexpr char SEASON[] = "season_title";
constexpr char LEAGUE[] = "league_title";
constexpr char RESTRICTION[] = "clanrestriction";
constexpr char USER_RATING[] = "user_rating_type";
constexpr char CLAN_RATING[] = "clan_rating_type";
constexpr char GAME_EVENT[] = "game_event_title";
constexpr char GOAL[] = "daily_goal_title";
constexpr char NO_USER_RATING[] = "RatingKindId: {0} NOT FOUND";
constexpr char NO_CLAN_RATING[] = "ClanRatingKindId: {0} NOT FOUND";
constexpr char NO_EVENT[] = "Evt {0} Not Found In dict";
constexpr char NO_GOAL[] = "Goal id: {0} Not_found!";

/// Read by others: for pictures, or by what a letter offers to do.
Value KnowsNothing(const Question&) { return {}; }

// Built on the first call and shared from then on. Its keys also decide which kinds Create
// accepts, so a kind that answers nothing must be listed all the same: Create passes over an
// unlisted kind without moving past its numbers, and the tags behind it would start at the wrong
// place.
const std::map<uint32_t, Answer>& Answers() {
  static const std::map<uint32_t, Answer> answers = {
      {EventTagDic::INT,
       [](const Question& q) -> Value { return ToText(q.Tag.Numbers.empty() ? 0.0 : q.Tag.Numbers[0]); }},
      {EventTagDic::TIMESTAMP, AskTime},
      {EventTagDic::BUILDING, AskBuilding},
      {EventTagDic::SPELL, AskSpell},
      {EventTagDic::VIEW, AskView},
      {EventTagDic::ACCOUNT, AskTitle<DictExt::GetAccountDic, ACCOUNT>},
      {EventTagDic::ARTIKUL, AskItem},
      {EventTagDic::MEDAL, AskMedal},
      {EventTagDic::ITEMS, KnowsNothing},
      {EventTagDic::CULT, AskTitle<DictExt::GetCult>},
      {EventTagDic::TOURNAMENT_TYPE, AskTitle<DictExt::GetTournamentDic, TOURNAMENT>},
      {EventTagDic::INTERVAL,
       [](const Question& q) {
         // The last number is in milliseconds and Format takes seconds, so 90000 is passed on as
         // 90.
         return q.Name == "interval"
                    ? Value(TimeUtils::Format((q.Tag.Numbers.empty() ? 0 : q.Tag.Numbers.back()) / 1000))
                    : Value();
       }},
      {EventTagDic::USER_RATING_KIND, AskTitle<DictExt::GetUserRatingKindDic, USER_RATING, NO_USER_RATING>},
      {EventTagDic::CLAN_RATING_KIND, AskTitle<DictExt::GetClanRatingKindDic, CLAN_RATING, NO_CLAN_RATING>},
      {EventTagDic::RESOURCE_SET, AskResources},
      {EventTagDic::CLAN_BUILDING, AskClanBuilding},
      {EventTagDic::PROFESSION, AskProfession},
      {EventTagDic::ISLE, AskIsle},
      {EventTagDic::CLAN_WAR_SEASON, AskTitle<DictExt::GetClanSeasonDic, SEASON>},
      {EventTagDic::CLAN_WAR_LEAGUE, AskTitle<DictExt::GetClanLeagueDic, LEAGUE>},
      {EventTagDic::CLAN_RESTRICTION, AskTitle<DictExt::GetClanRestriction, RESTRICTION>},
      {EventTagDic::COLLECTION, AskCollection},
      {EventTagDic::BOSS_INSTANCE_TYPE, AskBoss},
      {EventTagDic::EXTERNAL_MONEY,
       [](const Question& q) -> Value {
         // The last number is divided by 100, so 500 reads 5; a tag without numbers reads 0.
         return ToText((q.Tag.Numbers.empty() ? 0 : q.Tag.Numbers.back()) / 100);
       }},
      {EventTagDic::DAILY_QUEST,
       [](const Question& q) {
         const auto quest = DictExt::TryGetDailyQuestsDic(q.D, q.Id());
         // A missing quest is treated like an unknown name, not like an empty title.
         return quest && q.Name == "daily_quest_title" ? Value(TitleOf(quest)) : Value();
       }},
      {EventTagDic::PROMOTION, KnowsNothing},
      {EventTagDic::COLOSSUS, AskColossus},
      {EventTagDic::OPTION_TYPE, KnowsNothing},
      {EventTagDic::OPTION, AskOption},
      {EventTagDic::BONUS, AskTitle<DictExt::GetBonusDic>},
      {EventTagDic::EVENT_URL_BANNERS, KnowsNothing},
      {EventTagDic::STRING, AskString},
      {EventTagDic::EVENT_ASSET_BANNERS, KnowsNothing},
      {EventTagDic::COLLECTION_PART, AskCollectionPart},
      {EventTagDic::GAME_EVENT, AskTitle<DictExt::TryGetGameEventDic, GAME_EVENT, NO_EVENT>},
      {EventTagDic::EVENT_MILESTONE, AskMilestone},
      {EventTagDic::DAILY_GOAL, AskTitle<DictExt::TryGetDailyGoalDic, GOAL, NO_GOAL>},
      {EventTagDic::LOCALE, AskLocale},
  };
  return answers;
}

std::string NameOf(uint32_t kind) { return protocol::ProgramName(static_cast<EventTagDic::Tag>(kind)); }

}  // namespace

// Needs Dic to be set; Create gives out no tag without it.
EventTagDic::Tag EventTag::Kind() const { return static_cast<EventTagDic::Tag>(Dic->tag_id()); }

std::optional<std::vector<EventTag>> EventTags::Create(const Dicts& dicts, const EventTypeDic& type,
                                                       const GameEventData::EventInfo& info) {
  std::vector<EventTag> tags;
  std::map<uint32_t, int32_t> counts;
  const auto& numbers = info.int_params();
  auto next = numbers.begin();
  for (const uint32_t kind : type.tag_sequence()) {
    if (!Answers().contains(kind)) {
      Debug::LogWarning("GameEvents: Tag: {0} ({1}) Not Supported", NameOf(kind), kind);
      continue;
    }
    // The index counts tags of the same kind from 1: the sequence MEDAL, INT, MEDAL gets 1, 1, 2.
    EventTag tag{DictExt::GetEventTagDic(dicts, kind), ++counts[kind]};
    if (!tag.Dic) {
      Debug::LogWarning("GameEvents: TagDic: {0} ({1}) Not found", NameOf(kind), kind);
      // No value, as opposed to an empty list: one missing row gives up the whole letter, while an
      // unsupported kind above is only left out.
      return {};
    }
    // With numbers 7, 3, 50 and lengths 2 and 1, the first tag takes 7 and 3 and the second takes
    // 50. The order of the sequence therefore matters as much as the lengths.
    if (tag.Dic->length() <= static_cast<size_t>(numbers.end() - next)) {
      tag.Numbers.assign(next, next + tag.Dic->length());
      next += tag.Dic->length();
    } else {
      // Too few numbers are left. The tag is kept with none, so the answering functions have to
      // cope with an empty Numbers, and next stays where it is.
      Debug::LogWarning(
          "GameEvents: Error Parse EventType: {0}, TagId: {1} Tag.Index {2}, tagLen: {3},  tagSeq: {4} "
          "Evt.IntParams {5}",
          info.type_id(), kind, tag.Index, tag.Dic->length(), fmt::join(type.tag_sequence(), ","),
          fmt::join(numbers, ","));
    }
    tags.push_back(std::move(tag));
  }
  return tags;
}

std::optional<std::string> EventTags::GetValue(const EventTag& tag, std::string_view name,
                                               const GameEventData& letter, SceneObject* pictures) {
  const auto& names = tag.Dic->tag_values();
  const auto model = letter.Model();
  const auto provider = model ? model->DictProvider() : Ref<IDictProvider>();
  // Without a model there is no static data to ask. This result also tells the caller that the
  // name doesn't belong to the tag.
  if (!provider || std::ranges::find(names, name) == names.end()) {
    return {};
  }
  // The local provider handle has to outlive the question, which refers to what it points to.
  const Question question{tag, name, letter, pictures, *provider, provider->D()};
  // The at() call throws for a kind that isn't in the table; tags from Create have passed the same
  // table.
  const Value value = Answers().at(tag.Dic->tag_id())(question);
  // Only a missing value turns into the "Not Implement" text; an empty one, as after a picture, is
  // returned unchanged.
  return value ? value : "Not Implement " + std::string(name);
}
