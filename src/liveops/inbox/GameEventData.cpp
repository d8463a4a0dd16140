/*
 * Turns a letter's record and its type's template into what the inbox shows: title, text,
 * pictures, web page and flags. Tags, type and record are stored first, since the background is
 * worked out from them while the letter is being built. Title and description go through Parse,
 * which asks SourceValue for the sender's name and then the tags for the rest. The title is kept
 * once made, the description is made anew at each call. Flags are read from and written to the
 * record that SharedInfo hands out.
 */
#include "liveops/inbox/GameEventData.h"

#include <algorithm>
#include <charconv>

#include "data/player/UserData.h"
#include "data/rows/DicBankExt.h"
#include "data/rows/DicEventsExt.h"
#include "data/rows/DicOptionsExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/text/Format.h"
#include "engine/text/Pattern.h"
#include "framework/Debug.h"
#include "framework/text/StringUtils.h"
#include "framework/text/TimeUtils.h"
#include "liveops/inbox/GameEventsModel.h"
#include "liveops/inbox/TakeOption.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicBank.pb.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/DicOptions.pb.h"
#include "protocol/LogText.h"
#include "protocol/ModEvents.pb.h"

using namespace protocol::dic;

// The members are set in the order of their declaration, not of this list. The category and the
// actions read `type` before it is moved into `_type`, and FindBackground comes after the model,
// type, record and tags that it reads. Moving `_background` above them in the class would break
// it. Date, tags, actions and background are made here once, so SetInfo leaves them as they were.
GameEventData::GameEventData(GameEventsModel& model, Row<protocol::dic::EventTypeDic> type,
                             Shared<EventInfo> info, std::vector<EventTag> tags)
    : EventCategory(static_cast<Category>(type->event_category())),
      ActionsOnEvent(ActionOnEvent::Create(model.DictProvider()->D(), *type)),
      _model(&model),
      _type(std::move(type)),
      _info(std::move(info)),
      _tags(std::move(tags)),
      _dateString(TimeUtils::DateTimeFormat(_info->event_ts())),
      _background(FindBackground()) {}
GameEventData::~GameEventData() = default;

uint64_t GameEventData::Id() const { return _info->event_id(); }

// Other bits stay as they are: with flags 5, clearing 4 leaves 1, and setting 2 gives 7. The
// change lands in the shared record, so other holders of it see it too.
void GameEventData::SetFlag(protocol::events::EventInfoFlags flag, bool isSet) {
  const auto flags = _info->flags();
  _info->set_flags(isSet ? flags | flag : flags & ~static_cast<uint32_t>(flag));
}
bool GameEventData::IsRead() const { return _info->flags() & protocol::events::EVENT_VIEWED; }
bool GameEventData::IsRewardTaken() const { return _info->flags() & protocol::events::REWARD_TAKEN; }
bool GameEventData::IsArchived() const { return EventCategory == EventCategoriesDic::UNKNOWN_CATEGORY; }

bool GameEventData::ContainsArtifactRewards() const {
  using namespace protocol::consts;
  return std::ranges::any_of(_info->rewards(), [](const protocol::RewardInfo& reward) {
    switch (reward.reward_id()) {
      case ARTIFACTS_REWARD:
      case ARTIFACTS_ON_QUALITY_REWARD:
      case ARTIKUL_GROUP_REWARD:
      case STACKABLE_ARTIFACT_REWARD:
      case MARKET_ARTIFACT_REWARD:
      case BONUSES_REWARD:
        return true;
      default:
        return false;
    }
  });
}

// The pointer leads into `_tags`, which is const, so it holds for as long as the letter lives.
// Null if no tag is of this kind.
const EventTag* GameEventData::FindTag(EventTagDic::Tag kind) const {
  const auto found = std::ranges::find(_tags, kind, &EventTag::Kind);
  return found == _tags.end() ? nullptr : &*found;
}

// Its words

const std::string& GameEventData::Title() const {
  // Kept until ForgetTitle. A sender who wasn't known at the first call would otherwise stay "NOT
  // FOUND" in the title. The reference that is returned ends with ForgetTitle as well. No place
  // for pictures is given here, as a title is only text.
  if (!_title) {
    _title = Parse(EventTypeDicExt::GetTitle(*_type), nullptr);
  }
  return *_title;
}
std::string GameEventData::Description(SceneObject& pictures) const {
  return Parse(EventTypeDicExt::GetDescription(*_type), &pictures);
}

std::string GameEventData::Parse(const std::string& text, SceneObject* pictures) const {
  // In one pass: what a player has written stays as it is.
  return StringUtils::TAG_REGEXP.Replace(text, [&](const Pattern::Match& match) {
    const std::string_view key = match.groups[1];
    // Without a dash `find` gives npos, which `min` cuts to the key's length: the whole key is
    // then the name, and the index stays 1. For "artikul_title-2" the dash is at 13, the name is
    // what stands before it, and the index is 2.
    const size_t dash = std::min(key.find('-'), key.size());
    const std::string_view name = key.substr(0, dash);
    int32_t index = 1;
    if (dash < key.size()) {
      // The index is set to 0 before the digits are read, and from_chars leaves it so if there are
      // none or the number is too big. Indices count from 1, so such a placeholder finds no value
      // and stays in the text.
      std::from_chars(key.data() + dash + 1, key.data() + key.size(), index = 0);
    }
    // The last one that knows the name has its way.
    std::optional<std::string> value = SourceValue(name, index);
    for (const EventTag& tag : _tags) {
      if (tag.Index == index) {
        if (auto other = EventTags::GetValue(tag, name, *this, pictures)) {
          value = std::move(other);
        }
      }
    }
    // A placeholder that nobody knows is put back whole, with its signs, so that a gap in the data
    // can be seen in the text.
    return value ? *value : std::string(match.groups[0]);
  });
}

// None means that the sender has nothing to say to this name, and Parse goes on with the tags
// alone. That is also so once the model is gone, or if the index lies outside 1 to the number of
// sources.
std::optional<std::string> GameEventData::SourceValue(std::string_view name, int32_t index) const {
  const auto model = Model();
  const auto& sources = _info->sources();
  if (!model || index < 1 || index > sources.size()) {
    return {};
  }
  // Names come from players and clans, so they are escaped before they get into a text with
  // markup. A sender who isn't in the model's list gives a line with the id in place of the name.
  const auto answer = [&](const auto& known, const auto& nameOf, const char* missing) {
    const auto found = known.find(sources[0]);
    return found == known.end() ? Compose(missing, {sources[0]}) : EscapeMarkup(nameOf(*found->second));
  };
  const auto source = _type->source_type();
  if (name == "user_game_nick" && (source == EventTypeDic::USER || source == EventTypeDic::SYSTEM)) {
    return answer(
        model->SourcesUsers, [](const UserData& user) { return user.Nick(); },
        "User {0} NOT FOUND IN SOURCE USERS");
  }
  if (name == "clan_title" && source == EventTypeDic::CLAN) {
    return answer(
        model->SourcesClans, [](const protocol::ClanShortInfo& clan) { return clan.clan_name(); },
        "Clan {0} NOT FOUND IN SOURCE CLANS");
  }
  return {};
}

std::optional<std::string> GameEventData::TryGetInfoPageURL() const {
  // "[a;b;c;d;https://...][...]": the first entry's last field.
  const auto& strings = _info->str_params();
  // Four strings are needed, as the fourth is read. Finding "http" in it also means that it has at
  // least four characters, so taking 2 from its size below can't wrap around.
  if (strings.size() <= 3 || strings[3].find("http") == std::string::npos) {
    return {};
  }
  // The outer brackets go first, then empty entries at the front. "[][a;b;c;d;e][f]" becomes
  // "][a;b;c;d;e][f", then "a;b;c;d;e][f", and the cut at the next "][" leaves "a;b;c;d;e". Its
  // four semicolons make five fields, and the last one is "e".
  std::string_view entry = std::string_view(strings[3]).substr(1, strings[3].size() - 2);
  while (entry.starts_with("][")) {
    entry.remove_prefix(2);
  }
  entry = entry.substr(0, entry.find("]["));
  if (std::ranges::count(entry, ';') != 4) {
    return {};
  }
  return std::string(entry.substr(entry.rfind(';') + 1));
}

// Its pictures

GameEventBackground GameEventData::FindBackground() const {
  GameEventBackground background;
  ReadBanners(background);
  TakeBannersOfOffer(background);
  // The type's own banners are taken if all four fields are empty. A single one that was found
  // before, even without its partner, keeps them out.
  if (background.IsEmpty()) {
    background.EventBannerAssetId = EventTypeDicExt::GetBigBannerAssetId(*_type);
    background.EventListBannerAssetId = EventTypeDicExt::GetSmallBannerAssetId(*_type);
  }
  return background;
}

void GameEventData::ReadBanners(GameEventBackground& background) const {
  const auto& strings = _info->str_params();
  // Their places count from 1.
  const auto read = [&](const EventTag& tag, size_t number) -> const std::string* {
    // A number that the tag lacks reads 0 and so gives null, like one beyond the end. Place 3 is
    // strings[2]. The wider type keeps the subtraction from overflowing.
    const int64_t place = tag.Number<int32_t>(number);
    return place >= 1 && place <= strings.size() ? &strings[static_cast<int>(place - 1)] : nullptr;
  };
  const auto warn = [&](std::string_view name, const EventTag& tag, std::string_view fault) {
    Debug::LogWarning("Get banner art failed  {0} {1}/{2} EventInfo: {3} Exception.Message: {4}", name,
                      int64_t{tag.Number<int32_t>(0)} - 1, int64_t{tag.Number<int32_t>(1)} - 1,
                      protocol::LogText(*_info), fault);
  };
  const auto isWebAddress = [](const std::string* text) {
    return text && (text->starts_with("https://") || text->starts_with("http://"));
  };
  if (const auto* tag = FindTag(EventTagDic::EVENT_URL_BANNERS)) {
    const std::string* small = read(*tag, 0);
    const std::string* big = read(*tag, 1);
    // Both or neither: one bad address leaves both paths empty.
    if (isWebAddress(small) && isWebAddress(big)) {
      background.EventListBannerPath = *small;
      background.EventBannerPath = *big;
    } else {
      warn("EventURLBannerTag_43", *tag, "No web address");
    }
  }
  if (const auto* tag = FindTag(EventTagDic::EVENT_ASSET_BANNERS)) {
    const std::string* small = read(*tag, 0);
    const std::string* big = small ? read(*tag, 1) : nullptr;
    background.EventListBannerAssetId = OrNothing(small);
    background.EventBannerAssetId = OrNothing(big);
    if (!big) {
      warn("EventAssetsTag_45", *tag, "Index out of range");
    }
  }
}

// Runs after ReadBanners, so that the asset ids found here replace those of the letter. Paths are
// left alone. The option is looked at after the promotion and wins if a letter has both.
void GameEventData::TakeBannersOfOffer(GameEventBackground& background) const {
  const Dicts dicts = Model()->DictProvider()->D();
  if (const auto* tag = FindTag(EventTagDic::PROMOTION)) {
    if (const auto row = DictExt::GetPromotionsDic(dicts, tag->LastNumber())) {
      background.EventListBannerAssetId = PromotionsDicExt::GetEventBannerListAssetId(*row);
      background.EventBannerAssetId = PromotionsDicExt::GetEventBannerEventAssetId(*row);
    }
  }
  if (const auto* tag = FindTag(EventTagDic::OPTION)) {
    TakeOption(dicts, tag->Number<int32_t>(0), tag->Number(1), [&](const auto& row) {
      if (row) {
        using Option = std::remove_cvref_t<decltype(*row)>;
        background.EventListBannerAssetId = AssetOf(*row, Option::EVENT_BANNER_LIST_NEW);
        background.EventBannerAssetId = AssetOf(*row, Option::EVENT_BANNER_EVENT);
      }
    });
  }
}
