/*
 * Follows one step and one fight at a time, going by the name of an event; its theme is only
 * passed on. A step is published when it starts and again when it finishes, the second time with
 * its duration, touches and what else was gathered. The fight is kept apart from the step and is
 * told with the first step that finishes after the fight's end. While a step is open, `WatchInput`
 * runs beside it, so a step has to be closed through `StopCollect`.
 */
#include "analytics/mediator/TutorialStepProcessor.h"

#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/Task.h"
#include "engine/Time.h"
#include "framework/app/Game.h"
#include "framework/bus/AnalyticsEventMediatorScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModAuth2.pb.h"

namespace {

/// The stage in which the player says who he is.
constexpr std::string_view PROFILE_STAGE = "user_profile_basic";

/// Null if it isn't there or of another kind.
template <class T>
const T* Get(const EventProperties& properties, std::string_view name) {
  const EventProperty* value = properties.Find(name);
  return value ? std::get_if<T>(value) : nullptr;
}

// The type must match exactly: a number held as `int64_t` isn't found as `int32_t`, and `other` is
// returned.
template <class T>
T GetOr(const EventProperties& properties, std::string_view name, T other) {
  const T* value = Get<T>(properties, name);
  return value ? *value : other;
}

// `type` is 0 for the start of a step and 1 for its finish.
EventProperties Describe(int32_t type, const EventProperties& properties) {
  return {{"type", type},
          {"step_id", GetOr<int32_t>(properties, "step", 0)},
          {"tutorial_id", GetOr<std::string>(properties, "stage", "None")}};
}

void Publish(std::string_view theme, EventProperties properties) {
  EventBus::Instance().AnalyticsEventMediatorScope->TutorialStepEvent.Publish([&](auto& args) {
    args.EventTheme = theme;
    args.Properties = std::move(properties);
  });
}

// The task holds its own `Ref`, so it can still ask `IsActive` after the step has been dropped. It
// ends at the first look after `StopCollect`.
Task<> WatchInput(Ref<TouchCollector> touches) {
  while (touches->IsActive()) {
    touches->Update();
    co_await NextFrame();
  }
}

}  // namespace

// Without this the collector would stay active and `WatchInput` would go on after the processor is
// gone.
TutorialStepProcessor::~TutorialStepProcessor() { DropStep(); }

void TutorialStepProcessor::Process(std::string_view eventTheme, std::string_view eventName,
                                    const EventProperties& properties) {
  if (eventName == "step_start") {
    BeginStep(eventTheme, properties);
  } else if (eventName == "step_finish") {
    FinishStep(eventTheme, properties);
  } else if (eventName == "registration_request") {
    HandleRegistrationRequest(properties);
  } else if (eventName == "registration_error") {
    HandleRegistrationError(properties);
  } else if (eventName == "combat_started") {
    // Replaces an earlier fight that no step has told yet.
    _combat.emplace();
  } else if (!_combat) {
    // What follows belongs to a fight and means nothing outside one.
    return;
  } else if (eventName == "combat_finished") {
    _combat->Finish(GetOr(properties, "is_win", false));
  } else if (const auto* id = Get<uint32_t>(properties, "id"); id && eventName == "use_elixir") {
    // `id` was declared in the condition and is still visible in the branches below; it is null if
    // the event has no `uint32_t` of that name.
    _combat->UseElixir(*id);
  } else if (id && eventName == "use_spell") {
    _combat->UseSpell(*id);
  } else if (eventName == "combat_combo" && GetOr(properties, "is_player_step", false)) {
    // Combos of the opponent, or without a word on whose they are, don't count.
    _combat->Combo(GetOr<std::string>(properties, "stone_type", ""));
  }
}

void TutorialStepProcessor::BeginStep(std::string_view eventTheme, const EventProperties& properties) {
  if (_step) {
    // As when the line is lost and the game begins anew.
    Debug::LogWarning("Tutorial step wasn't finished correctly.");
    DropStep();
  }
  _step = Step{Time::RealMicros(), Make<TouchCollector>()};
  Publish(eventTheme, Describe(0, properties));
  Routine::Start(WatchInput(_step->touches));
}

void TutorialStepProcessor::DropStep() {
  if (_step) {
    // The text is thrown away; the call is made to stop the collector.
    _step->touches->StopCollect();
    _step.reset();
  }
}

void TutorialStepProcessor::FinishStep(std::string_view eventTheme, const EventProperties& properties) {
  if (!_step) {
    Debug::LogError("Tutorial step wasn't started correctly.");
    return;
  }
  // Empties `_step` before anything is told, so the next step can begin without the warning in
  // `BeginStep`.
  const Step step = *std::exchange(_step, std::nullopt);
  EventProperties told = Describe(1, properties);
  // Whole milliseconds, cut off: 1999 microseconds give 1.
  told.Set("step_time", (Time::RealMicros() - step.start) / 1000);
  told.Set("tap_info", step.touches->StopCollect());
  // A fight still going on stays in `_combat` for a later step.
  if (_combat && _combat->IsFinished()) {
    told.Set("combat", _combat->ToString());
    _combat.reset();
  }
  if (GetOr<std::string>(properties, "stage", "") == PROFILE_STAGE) {
    // Only a successful `HandleRegistrationRequest` fills in the gender, so an empty one shows
    // that none came during this step. The step is published even so, without `data`.
    if (step.gender.empty()) {
      Debug::LogError("Hasn't additional data for the user_profile_basic stage.");
    } else {
      told.Set("data", std::make_shared<const EventProperties>(EventProperties{
                           {"cult", step.cult}, {"gender", step.gender}, {"message", step.nickErrors}}));
    }
  }
  Publish(eventTheme, std::move(told));
}

void TutorialStepProcessor::HandleRegistrationRequest(const EventProperties& properties) {
  // Where there is no first fight to play, he registers outside of any step.
  if (!_step) {
    return;
  }
  const auto dicts = Game::Find<IDictProvider>();
  const auto* id = Get<uint32_t>(properties, "apr_id");
  // Empty if the tables, the id or the row is missing. The step then keeps the gender and cult it
  // had.
  const auto look = dicts && id ? DictExt::GetApr(dicts->D(), *id) : Row<protocol::dic::AprDic>();
  if (!look) {
    Debug::LogError("Can't receive cult and gender of the new player.");
    return;
  }
  _step->gender = look->gender() == protocol::consts::MALE ? "m" : "f";
  // A later request overwrites both values, so the last look he asked for is the one told.
  _step->cult = static_cast<int32_t>(look->cult_id());
}

void TutorialStepProcessor::HandleRegistrationError(const EventProperties& properties) {
  using protocol::auth2::RegisterCmd;
  if (!_step) {
    return;
  }
  const auto* code = Get<int32_t>(properties, "error_code");
  if (!code) {
    Debug::LogError("Can't receive registration error code.");
  } else if (*code == RegisterCmd::INVALID_NICK || *code == RegisterCmd::USER_ALREADY_EXISTS ||
             *code == RegisterCmd::NICK_ALREADY_EXISTS) {
    // Only refusals of the name count, and they add up over the step: two taken names before a
    // good one are told as 2.
    ++_step->nickErrors;
  }
}
