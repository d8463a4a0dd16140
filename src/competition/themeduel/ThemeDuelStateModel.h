#pragma once

#include <optional>

#include "data/tables/Row.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "framework/time/BackTime.h"

class IDictProvider;
namespace protocol {
class ResourceSet;
}
namespace protocol::dic {
class ThemeDuelDic;
}
namespace protocol::themeduel {
class ProtoThemeDuelStateChangedEvt;
class ThemeduelEventInfo;
}  // namespace protocol::themeduel

class ThemeDuelStateEvents final : public AbstractMVCEvents {
 public:
  /// The server has answered how things stand.
  Event<> ThemeDuelStateReceived;
  /// Another event, or none any more.
  Event<const Row<protocol::dic::ThemeDuelDic>&> CurrentThemeDuelChanged;
  /// The server has told of a new state.
  Event<const protocol::themeduel::ProtoThemeDuelStateChangedEvt&> CurrentThemeDuelStateChanged;
  Event<int64_t> EventBalanceChanged;
  Event<int32_t> EventEntryAttemptChanged;
};

/// The event of theme duels: which one runs, how long its fights and its shop still last, and the player's
/// points and entries in it.
class ThemeDuelStateModel final : public AbstractModel {
 public:
  ThemeDuelStateModel(Ref<UserData> user, Ref<IDictProvider> dictionaries);
  ~ThemeDuelStateModel() override;

  /// Empty without an event. It ends by itself with its time, and nothing is raised then.
  Row<protocol::dic::ThemeDuelDic> CurrentThemeDuel() const;
  bool HasCurrentThemeDuel() const { return static_cast<bool>(CurrentThemeDuel()); }
  /// By which its ranking is asked for; 0 without an event.
  uint32_t ThemeRatingType() const;

  /// Until the last fight may begin.
  const Ref<BackTime>& DuelBackTime() const { return _duelBackTime; }
  /// Until shop and ranking close, too.
  const Ref<BackTime>& EventBackTime() const { return _eventBackTime; }

  /// In the event's own currency.
  int64_t EventBalance() const { return _balance.value_or(0); }
  int32_t EventEntryAttempt() const { return _entryAttempt.value_or(0); }
  /// Of the player's next entry; none if there is no event or no price.
  Shared<protocol::ResourceSet> Price() const;

  // For the controller.

  /// None: there is no event.
  void SetCurrentThemeDuel(const protocol::themeduel::ThemeduelEventInfo* info, ThemeDuelStateEvents& events);
  void SetEventBalance(int64_t value, ThemeDuelStateEvents& events);
  void SetEventEntryAttempt(int32_t value, ThemeDuelStateEvents& events);

 private:
  void Clear(ThemeDuelStateEvents& events);

  Ref<IDictProvider> _dictionaries;
  Row<protocol::dic::ThemeDuelDic> _currentThemeDuel;
  std::optional<int64_t> _balance;
  std::optional<int32_t> _entryAttempt;
  Ref<BackTime> _duelBackTime = Make<BackTime>(0);
  Ref<BackTime> _eventBackTime = Make<BackTime>(0);
};
