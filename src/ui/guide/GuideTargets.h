#pragma once

#include "engine/Task.h"
#include "framework/UpperCall.h"
#include "ui/IGuideTarget.h"

/// All that hints can point at just now, and what views ask of the guide. The guide stands far above and
/// comes later than they do; without one nothing is asked for.
class GuideTargets {
 public:
  void Add(const Ref<IGuideTarget>& target);
  /// It leaves at the end of the frame: a press on a button may hide it before all have heard of the press. A
  /// target that is back by then was never gone.
  void Remove(const Ref<IGuideTarget>& target);
  /// In the order in which they came.
  std::vector<Ref<IGuideTarget>> All() const;

  /// Once, at the end of a frame in which targets came or went.
  Event<> ChangedEvent;

  /// Whether a step may point at a target with these numbers now.
  UpperCall<bool(const std::string& id, const std::vector<int64_t>& values)> IsWanted{
      "GuideTargets::IsWanted", false};
  /// Whether the guide points at something now.
  UpperCall<bool()> HasTarget{"GuideTargets::HasTarget", false};
  /// The same, for something on this object or below it.
  UpperCall<bool(const SceneObject& object)> PointsInto{"GuideTargets::PointsInto", false};
  /// Whether presses go through its shade, so that a menu has to stay open.
  UpperCall<bool()> IsTransparent{"GuideTargets::IsTransparent", false};
  /// The player has done what a step asks for; the next one isn't chosen yet.
  Event<> TargetAchievedStartEvent;

  /// Whether a target with the numbers `values` suits a step that asks for `wanted`, where 0 stands for any.
  static bool Matches(const std::vector<int64_t>& wanted, const std::vector<int64_t>& values);

  static GuideTargets& Get();

 private:
  struct Entry {
    Weak<IGuideTarget> target;
    bool isLeaving = false;
  };

  Entry* Find(const IGuideTarget* target);
  void SettleLater();
  Task<> Settle();

  std::vector<Entry> _entries;
  Weak<Routine> _settling;
};
