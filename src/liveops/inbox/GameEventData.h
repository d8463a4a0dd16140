#pragma once

#include "liveops/inbox/ActionOnEvent.h"
#include "liveops/inbox/EventTags.h"

class GameEventsModel;
namespace protocol {
class ArtifactInfo;
}
namespace protocol::dic {
enum EventCategoriesDic_Category : int;
}
namespace protocol::events {
enum EventInfoFlags : int;
}

/// What a letter looks like: in the list and when it is open. The static data names the pictures, or the
/// letter brings their addresses.
struct GameEventBackground {
  std::string EventListBannerAssetId;
  std::string EventBannerAssetId;
  std::string EventListBannerPath;
  std::string EventBannerPath;

  bool HasAssetIds() const { return !EventListBannerAssetId.empty() && !EventBannerAssetId.empty(); }
  bool HasPaths() const { return !EventListBannerPath.empty() && !EventBannerPath.empty(); }
  bool IsEmpty() const {
    return EventListBannerAssetId.empty() && EventBannerAssetId.empty() && EventListBannerPath.empty() &&
           EventBannerPath.empty();
  }
};

/// One letter of the inbox. Its type is a template in the static data, with placeholders in title and text:
/// "$(artikul_title-2)$" is the name of the second item that the letter is about.
class GameEventData final : public Object {
 public:
  using EventInfo = protocol::events::ProtoGetEventsListAns_EventInfo;
  using Category = protocol::dic::EventCategoriesDic_Category;

  GameEventData(GameEventsModel& model, Row<protocol::dic::EventTypeDic> type, Shared<EventInfo> info,
                std::vector<EventTag> tags);
  ~GameEventData() override;

  /// None once the inbox has ended.
  Ref<GameEventsModel> Model() const { return _model; }
  const Row<protocol::dic::EventTypeDic>& EventTypeDic() const { return _type; }
  uint64_t Id() const;
  const EventInfo& Info() const { return *_info; }
  const Shared<EventInfo>& SharedInfo() const { return _info; }
  /// A newer record of this letter.
  void SetInfo(Shared<EventInfo> info) { _info = std::move(info); }
  void SetFlag(protocol::events::EventInfoFlags flag, bool isSet = true);

  const std::string& Title() const;
  /// Pictures that the text names go into `pictures`.
  std::string Description(SceneObject& pictures) const;
  /// When it was written.
  const std::string& DateString() const { return _dateString; }
  const GameEventBackground& EventBackground() const { return _background; }

  bool IsRead() const;
  bool IsRewardTaken() const;
  /// It brings things that can be taken one by one.
  bool ContainsArtifactRewards() const;
  /// None if the letter has no page on the web.
  std::optional<std::string> TryGetInfoPageURL() const;
  /// The first one of this kind, or null.
  const EventTag* FindTag(protocol::dic::EventTagDic_Tag kind) const;

  /// Read letters are kept apart, under no category.
  bool IsArchived() const;
  Category EventCategory;
  /// In the order of the type; running them puts them in theirs.
  std::vector<Ref<ActionOnEvent>> ActionsOnEvent;
  /// What is left of the things that were taken out of it.
  std::vector<Shared<protocol::ArtifactInfo>> ArtifactsFromRewardCache;
  /// How much of its category's counter is owed to it.
  int32_t NotViewedCount = 0;

  /// By now it is known who has sent it.
  void ForgetTitle() { _title.reset(); }

 private:
  std::string Parse(const std::string& text, SceneObject* pictures) const;
  std::optional<std::string> SourceValue(std::string_view name, int32_t index) const;
  GameEventBackground FindBackground() const;
  /// Those that its texts name.
  void ReadBanners(GameEventBackground& background) const;
  /// Those of what it offers, which come before its own.
  void TakeBannersOfOffer(GameEventBackground& background) const;

  const Weak<GameEventsModel> _model;
  const Row<protocol::dic::EventTypeDic> _type;
  Shared<EventInfo> _info;
  const std::vector<EventTag> _tags;
  const std::string _dateString;
  GameEventBackground _background;
  mutable std::optional<std::string> _title;
};
