#pragma once

#include "views/info/TitleRowView.h"

class BackTime;

/// A `BackTimeRow`, with the time that was left when it was given one.
class BackTimeRowView : public TitleRowView {
 public:
  const Ref<::BackTime>& Backtime() const { return _backtime; }
  void SetBacktime(const Ref<::BackTime>& value);

 protected:
  void HandleDataChanged() override;
  virtual void ShowTime();

 private:
  Authored<Text> _timeField{"_timeField"};
  Authored<Color> _warnTitleColor{"_warnTitleColor", WHITE};
  Authored<Color> _idleTitleColor{"_idleTitleColor", WHITE};
  Authored<Color> _warnColor{"_warnColor", WHITE};
  Authored<Color> _idleColor{"_idleColor", WHITE};
  Ref<::BackTime> _backtime;
};

/// The same, counting down.
class BacktimeRowViewDynamic final : public BackTimeRowView {
 public:
  void OnDestroy() override;

 private:
  void ShowTime() override;
  static Task<> Refresh(Weak<BacktimeRowViewDynamic> view);

  Ref<Routine> _routine;
};
