/*
 * Plays the game by itself through simulated input: each round collects what can be pressed on the
 * screen, draws one spot by weight, then presses, holds or drags it and waits some frames for the
 * game to react. The draws share one random generator and the weights one table of presses by
 * name, so a run depends on its seed and on what the screen offers. Both public tasks work the
 * same pointer, so one has to end before the next begins.
 */
#include "client/Monkey.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <span>
#include <stdexcept>

#include "engine/Log.h"
#include "engine/SystemClock.h"
#include "engine/ui/Input.h"

namespace {

/// Somebody who waits for longer thinks that the game hangs.
constexpr int64_t PATIENCE_MICROS = 30'000'000;
constexpr int HOME_PRESSES = 300;
constexpr int LONG_PRESS_FRAMES = 45;
/// About a stone of a fight.
constexpr float DRAG_LENGTH = 88;

/// What closes a window.
constexpr std::array<std::string_view, 4> DOORS{"close", "Close", "\"✕\"", "back"};
/// What else leads back.
constexpr std::array<std::string_view, 7> ANSWERS{"\"Leave\"", "\"I see\"",    "\"OK\"", "\"Cancel\"",
                                                  "\"Take\"",  "\"Take all\"", "\"Yes\""};

bool HasAny(const std::string& name, std::span<const std::string_view> parts) {
  return std::ranges::any_of(parts, [&](std::string_view part) { return name.find(part) != name.npos; });
}

/// What can be pressed in the window, but for what closes it.
std::vector<ScreenTarget::Pressable> FindInside(const ScreenTarget& window) {
  // Only the first match counts. A window that isn't there gives an empty list, which the caller
  // takes as nothing to press.
  const auto found = window.Find();
  auto spots = found.empty() ? std::vector<ScreenTarget::Pressable>()
                             : ScreenTarget::FindPressable(found.front().Get());
  // Else a random press would soon close the very window that is to be tried.
  std::erase_if(spots, [](const auto& spot) { return HasAny(spot.name, DOORS); });
  return spots;
}

/// What may lead back to the window below. One that has a button for that closes all others by its ✕.
std::vector<ScreenTarget::Pressable> FindWaysBack() {
  const auto all = ScreenTarget::FindPressable();
  std::vector<ScreenTarget::Pressable> ways;
  std::ranges::copy_if(all, std::back_inserter(ways),
                       [](const auto& spot) { return spot.name.find("/_backButton") != spot.name.npos; });
  return ways.empty() ? all : ways;
}

bool IsHome() {
  auto words = ScreenTarget::Split("field:_combatButton");
  return ScreenTarget::Take(words).FindSpot().point.has_value();
}

Task<> Frames(int count) {
  for (int i = 0; i < count; ++i) {
    co_await NextFrame();
  }
}

}  // namespace

// Runs on the machine's own clock, so the patience is real time even if the game's clock hurries
// ahead. Presses that only clear the way neither count nor renew the patience: a window that stays
// covered ends in the exception.
Task<> Monkey::Play(int presses, std::optional<ScreenTarget> window) {
  int64_t latest = SystemClock().SteadyMicros();
  while (presses > 0) {
    const Spots spots = window ? FindInside(*window) : ScreenTarget::FindPressable();
    if (!spots.empty()) {
      co_await Press(Choose(spots, false));
      latest = SystemClock().SteadyMicros();
      --presses;
    } else if (SystemClock().SteadyMicros() - latest > PATIENCE_MICROS) {
      throw std::runtime_error(window && !window->IsSeen() ? "it is gone"
                                                           : "nothing can be pressed any more");
    } else if (const Spots ways = window && !IsHome() ? FindWaysBack() : Spots(); !ways.empty()) {
      // Something else lies over it.
      co_await Press(Choose(ways, true));
    }
    co_await Frames(1 + Below(12));
  }
}

Task<> Monkey::GoHome() {
  for (int i = 0; i < HOME_PRESSES; ++i) {
    if (IsHome()) {
      co_return;
    }
    const Spots spots = ScreenTarget::FindPressable();
    if (!spots.empty()) {
      co_await Press(Choose(spots, true));
    }
    co_await Frames(20);
  }
  throw std::runtime_error("it doesn't get back to the isle");
}

// The spots mustn't be empty, and the result refers into them. After three presses of a spot,
// known is 4: its weight is 1/16 in play, but 100/4 = 25 for a door on the way home, so doors stay
// likely even when often used.
const ScreenTarget::Pressable& Monkey::Choose(const Spots& spots, bool isGoingHome) {
  std::vector<double> weights;
  for (const auto& spot : spots) {
    const double known = 1 + _presses[spot.name];
    weights.push_back(isGoingHome && (HasAny(spot.name, DOORS) || HasAny(spot.name, ANSWERS))
                          ? 100 / known
                          : 1 / (known * known));
  }
  return spots[std::discrete_distribution<size_t>(weights.begin(), weights.end())(_chance)];
}

// Takes the spot by value, since the task outlives the caller's expression and needs it across
// frames.
Task<> Monkey::Press(ScreenTarget::Pressable spot) {
  ++_presses[spot.name];
  const int kind = Below(10);
  Log::Info("Monkey: " + std::string(kind == 0 ? "drags " : kind == 1 ? "holds " : "presses ") + spot.name);
  Input::Get().Press(spot.point);
  if (kind == 0) {
    constexpr std::array<Vector2, 4> WAYS{Vector2{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    const Vector2 way = WAYS[static_cast<size_t>(Below(WAYS.size()))] * DRAG_LENGTH;
    for (int i = 1; i <= 4; ++i) {
      co_await NextFrame();
      // Four steps of 22 each, one in a frame, so that the game sees a motion and not a jump.
      Input::Get().Move(spot.point + way * (static_cast<float>(i) / 4));
    }
  }
  co_await Frames(kind == 1 ? LONG_PRESS_FRAMES : 1);
  Input::Get().Release();
  if (Below(20) == 0) {
    Input::Get().Type("Mo");
  }
}
