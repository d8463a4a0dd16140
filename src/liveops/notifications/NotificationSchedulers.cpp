/*
 * Keeps the device's pending reminders in step with the game: each scheduler looks after one
 * reminder and turns the present state into a `Plan`, or into none. Control runs from a game event
 * to `ValidateNotification`, which withdraws the old reminder, asks the model whether the player
 * wants it, and schedules what `TryPlan` gives. A changed setting arrives through
 * `HandleSettingsOf` and by default ends in the same place. `MakeSchedulers` only creates the
 * objects; `Init` has to follow, since it sets the game that the rest relies on.
 */
#include "liveops/notifications/NotificationSchedulers.h"

#include <algorithm>

#include "data/notifications/INotificationManager.h"
#include "data/player/UserData.h"
#include "data/rows/DicInterfaceExt.h"
#include "data/rows/DicItemsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/bus/CraftScope.h"
#include "framework/Collections.h"
#include "framework/EventBus.h"
#include "framework/text/StringExt.h"
#include "framework/time/BackTime.h"
#include "items/assistants/Assistants.h"
#include "items/assistants/ManufactureAssistant.h"
#include "items/school/School.h"
#include "liveops/notifications/GameNotificationsManager.h"
#include "liveops/quests/DailyQuests.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModNotifier.pb.h"
#include "session/isles/BaseBuildingData.h"
#include "session/isles/WorldControllerEvents.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"

using namespace protocol::notifier;

namespace notifications {

/// In seconds: thirty years.
constexpr float LONGEST_WAIT = 1e9f;

LocalNotificationScheduler::~LocalNotificationScheduler() = default;

// The game is set first because `HandleInit` may validate at once, and both validation and the
// plans read `_game`.
void LocalNotificationScheduler::Init(Ref<IGame> game) {
  _game = std::move(game);
  Listen(_game->Get<GameNotificationsManager>()->Events(),
         &GameNotificationsEvents::NotificationEnabledChangedEvent,
         {this, &LocalNotificationScheduler::HandleSettingsOf});
  HandleInit();
}

void LocalNotificationScheduler::Dispose() {
  // Cleared before the game is let go, so that no handler runs with `_game` already null.
  _subscriptions.Clear();
  _game = nullptr;
}

void LocalNotificationScheduler::HandleSettingsOf(uint32_t notificationId) {
  // Each scheduler hears of every reminder whose setting changes, and answers only to its own.
  if (notificationId == _notificationId) {
    HandleSettingsChanged();
  }
}

void LocalNotificationScheduler::ValidateNotification() {
  const auto device = _game->Application().Get<INotificationManager>();
  // Withdrawn before any check, so that each way out below (switched off, no text row, no plan)
  // leaves no outdated reminder on the device.
  device->ClearNotification(_id);
  if (!_game->Get<GameNotificationsManager>()->Model()->IsNotificationEnabled(_notificationId)) {
    return;
  }
  const auto row = DictExt::GetLocalNotificationDic(_game->Get<IDictProvider>()->D(),
                                                    static_cast<int32_t>(_notificationId));
  const auto plan = row ? TryPlan() : std::nullopt;
  if (plan) {
    device->ScheduleNotification(
        _id, StringExt::Replacer(LocalNotificationDicExt::GetTitle(*row), plan->Texts),
        StringExt::Replacer(LocalNotificationDicExt::GetBody(*row), plan->Texts),
        static_cast<int32_t>(std::min(plan->SecondsLeft, LONGEST_WAIT)), DeveloperPayload(), _channel);
  }
}

namespace {

/// The device's ids of reminders to come back begin here.
constexpr int32_t RETENTION_NOTIFICATION_ID_DELTA = 1'000'000;

/// For those whose reminder has the number of its text.
template <LocalNotifications ID>
class SchedulerOf : public LocalNotificationScheduler {
 public:
  SchedulerOf() : LocalNotificationScheduler(ID, ID, ID) {}
};

class EnergyRegen final : public SchedulerOf<ENERGY_REGEN> {
  void HandleInit() override {
    const auto manager = Game()->Get<UserManager>();
    Listen(manager->Events(), &UserEvents::EnergyRegenStatusChangedEvent,
           {this, &EnergyRegen::ValidateNotification});
    // Energy that was bought may fill it up, which changes nothing of how it comes back.
    Listen(manager->User(), &UserData::BalanceChangedEvent, {this, &EnergyRegen::ValidateNotification});
    ValidateNotification();
  }
  std::optional<Plan> TryPlan() override {
    const auto manager = Game()->Get<UserManager>();
    const auto status = manager->Model()->CurrentEnergyRegenStatus();
    const float left = status->FullEnergyRecoveryBacktime()->Backtime();
    // Both conditions must hold. With 120 seconds left and 30 of 50 energy the plan is 120
    // seconds; with 50 of 50 there is none, even if the timer still runs.
    return left > 0 && manager->User()->Money()->energy() < status->MaxEnergy() ? std::optional(Plan{left})
                                                                                : std::nullopt;
  }
};

/// Of several the last one counts: then all are done.
class SpellLeaned final : public SchedulerOf<SPELL_LEARNED> {
  void HandleInit() override {
    Listen(Game()->Get<School>()->Events(), &SchoolEvents::SpellUpdated,
           {this, &SpellLeaned::ValidateNotification});
    ValidateNotification();
  }
  std::optional<Plan> TryPlan() override {
    const auto& spells = Game()->Get<School>()->Model()->Spells;
    // With spells at 60 and 300 seconds the one with 300 is taken. Without any spells this is the
    // end iterator, which has to be ruled out before it is read.
    const auto last =
        std::ranges::max_element(spells, {}, [](const auto& entry) { return entry.second->BackTime(); });
    if (last == spells.end() || !last->second->IsLearning()) {
      return std::nullopt;
    }
    const auto& spell = *last->second;
    // The text names the level after the present one: a spell at level 2 is announced as level 3.
    return Plan{
        static_cast<float>(spell.BackTime()),
        {{"title", SpellDicExt::GetTitle(*spell.SpellDic)}, {"level", std::to_string(spell.Level() + 1)}}};
  }
};

class BuildingUpgraded final : public SchedulerOf<BUILDING_UPGRADED> {
  void HandleInit() override {
    // With a poor line the settings may be here before the isle.
    Listen(Game()->Get<WorldManager>()->Events(), &world::WorldControllerEvents::CurrentIsleChangedEvent,
           {this, &BuildingUpgraded::TakeIsle});
    TakeIsle();
  }
  void TakeIsle() {
    const auto isle = Game()->Get<WorldManager>()->Model()->OwnUserIsle;
    // The event may come again with the isle that is already watched; leaving here avoids
    // subscribing to it twice.
    if (!isle || isle == _isle) {
      return;
    }
    _isle = isle;
    Listen(isle->Events(), &world::UserIsleEvents::BuildingStateChangedEvent,
           {this, &BuildingUpgraded::ValidateNotification});
    ValidateNotification();
  }
  std::optional<Plan> TryPlan() override {
    const world::BaseBuildingData* last = nullptr;
    if (!_isle) {
      return std::nullopt;
    }
    for (const auto& [type, building] : _isle->Model()->Buildings) {
      // Keeps the upgrade with the most time left, so the reminder comes when the last one ends.
      // `!last` is tested first because there is nothing to compare the first candidate with.
      if (building->IsUpgrading() && (!last || *building->UpgradeBacktime() > *last->UpgradeBacktime())) {
        last = building.Get();
      }
    }
    if (!last) {
      return std::nullopt;
    }
    return Plan{last->UpgradeBacktime()->Backtime(),
                {{"title", last->Title()}, {"level", std::to_string(last->Level() + 1)}}};
  }

  Ref<world::UserIsle> _isle;
};

/// One that was begun and isn't done, some time before the day is over.
class DailyQuestUncompleted final : public SchedulerOf<DAILY_BONUS> {
  void HandleInit() override {
    _quests = As<DailyQuests>(Game()->Get<DailyQuestsManager>());
    for (const auto event : {&DailyQuestEvents::QuestsChangedEvent, &DailyQuestEvents::QuestsUpdatedEvent,
                             &DailyQuestEvents::ActiveQuestsCountChangedEvent}) {
      Listen(_quests->Events(), event, {this, &DailyQuestUncompleted::ValidateNotification});
    }
    ValidateNotification();
  }
  std::optional<Plan> TryPlan() override {
    const auto model = _quests->Model();
    // The parameter is in milliseconds, while `Backtime` and the plan count in seconds.
    const float warnsBefore = static_cast<float>(DictExt::GetLongParameter(
                                  Game()->Get<IDictProvider>()->D(), "activity_expration_min_backtime")) /
                              1000;
    Ref<quests::DailyQuestData> next;
    for (const auto& quest : model->CurrentDailyQuests()) {
      // Of the unfinished quests that have more time left than the warning takes, the one with the
      // greatest progress wins: 0.7 beats 0.2. The strict comparison with 0 leaves out quests that
      // weren't begun, and among equals the first one stays.
      if (!quest->IsCompleted && quest->BackTime->Backtime() > warnsBefore &&
          quest->ApproximateProgress() > (next ? next->ApproximateProgress() : 0)) {
        next = quest;
      }
    }
    // With 7200 seconds left and a warning of 3600 the reminder comes in 3600 seconds. The check
    // in the loop keeps this difference above zero.
    return next ? std::optional(Plan{next->BackTime->Backtime() - warnsBefore, {{"title", next->Title()}}})
                : std::nullopt;
  }

  Ref<DailyQuests> _quests;
};

class Manufacture final : public SchedulerOf<MANUFACTURE_COMPLETE> {
  void HandleInit() override {
    // Without an assistant there is nothing to listen to and `TryPlan` gives none, so the
    // validation below merely withdraws a reminder.
    if ((_helper = Assistants::Manufacture())) {
      Listen(_helper->Events(), &ManufactureAssistantEvents::DismantleStatusChangedEvent,
             {this, &Manufacture::ValidateNotification});
    }
    ValidateNotification();
  }
  std::optional<Plan> TryPlan() override {
    const auto model = _helper ? _helper->Model() : nullptr;
    if (!model || !model->IsActive()) {
      return std::nullopt;
    }
    Plan plan{model->WorkBacktime()->Backtime()};
    // Only the first slot gives the title. With no slots the plan still stands, but brings no
    // texts for the tags.
    if (model->Info().dismantle_slots_size() > 0) {
      const auto kind = DictExt::GetArtikul(Game()->Get<IDictProvider>()->D(),
                                            model->Info().dismantle_slots(0).artikul_id());
      plan.Texts = {{"title", kind ? ArtikulDicExt::GetTitle(*kind) : std::string()}};
    }
    return plan;
  }

  Ref<ManufactureAssistController> _helper;
};

/// The workshop tells its places only while somebody looks at them.
class Craft final : public SchedulerOf<CRAFT_COMPLETE> {
  // Doesn't validate, unlike the others: no slot is known yet, so validating would withdraw a
  // reminder that still waits on the device from an earlier run.
  void HandleInit() override {
    Listen(EventBus::Instance().CraftScope, &CraftScope::CraftSlotsRequestedEvent,
           {this, &Craft::HandleSlots});
  }
  void HandleSettingsChanged() override {
    // The slot's remaining time is a plain number that doesn't count down, so a kept slot would
    // give too long a wait. After a change of the setting a reminder is planned again only when
    // the slots are next told.
    _slot = nullptr;
    ValidateNotification();
  }
  void HandleSlots(const CraftScope::CraftSlotsEventArgs& args) {
    // Only the front slot counts. An empty list leaves none, and validating then withdraws the
    // reminder.
    _slot = args.Slots.empty() ? nullptr : args.Slots.front();
    ValidateNotification();
  }
  std::optional<Plan> TryPlan() override {
    if (!_slot || _slot->craft_time_remain() == 0) {
      return std::nullopt;
    }
    const auto scheme = DictExt::GetCraftSchemeDic(Game()->Get<IDictProvider>()->D(), _slot->scheme_id());
    return Plan{static_cast<float>(_slot->craft_time_remain()) / 1000,
                {{"title", scheme ? CraftSchemeDicExt::GetTitle(*scheme) : std::string()}}};
  }

  Shared<protocol::craft::UserCraftSlotInfo> _slot;
};

/// Calls the player back after a while. Each start of the game puts it off.
class Retention final : public LocalNotificationScheduler {
 public:
  // Schedule 3 gets the device id 1,000,003, so reminders of several schedules can wait side by
  // side without replacing each other. They share one channel.
  Retention(const protocol::dic::LocalNotificationScheduleDic& schedule, uint32_t notificationId)
      : LocalNotificationScheduler(
            RETENTION_NOTIFICATION_ID_DELTA + static_cast<int32_t>(schedule.schedule_id()), notificationId,
            RETENTION),
        _scheduleId(schedule.schedule_id()),
        _seconds(static_cast<float>(schedule.backtimer()) / 1000) {}

 private:
  // There is always a plan, and it counts from now. As the inherited `HandleInit` validates, each
  // `Init` replaces the waiting reminder with one that is the full time away.
  std::optional<Plan> TryPlan() override { return Plan{_seconds}; }
  EventProperties DeveloperPayload() const override {
    // Extends the inherited payload, so the reminder's dictionary id stays in it beside the
    // schedule's.
    EventProperties payload = LocalNotificationScheduler::DeveloperPayload();
    payload.Set("schedule_id", _scheduleId);
    return payload;
  }

  const uint32_t _scheduleId;
  const float _seconds;
};

}  // namespace

std::vector<Ref<LocalNotificationScheduler>> MakeSchedulers(const Dicts& dicts) {
  std::vector<Ref<LocalNotificationScheduler>> schedulers = {
      Make<EnergyRegen>(),           Make<SpellLeaned>(), Make<BuildingUpgraded>(),
      Make<DailyQuestUncompleted>(), Make<Manufacture>(), Make<Craft>()};
  for (const auto& schedule : dicts->local_notifications_schedule()) {
    if (!schedule.notifications().empty()) {
      // The reminder is drawn once per schedule, and its number decides both the text and the
      // setting that is obeyed, so they stay the same for as long as this scheduler lives.
      schedulers.push_back(Make<Retention>(schedule, GetRandom(schedule.notifications())));
    }
  }
  return schedulers;
}

}  // namespace notifications
