#pragma once

#include "clans/bosses/BossInstance.h"
#include "engine/scene/Component.h"
#include "framework/AbstractViewMediator.h"

namespace boss {

/// A page of the boss's window. It has a mediator for as long as it is seen, a new one each time.
///
/// The window's template names a file for each tab, `<BossRatingTab states="RATING_STATE"/>`, which holds the
/// page: `<BossRatingView field="_views" at="fill">`. Its class only makes the mediator:
///
///     Ref<IViewMediator<>> BossRatingView::CreateMediator(const BossInstance& instance) {
///       return Make<BossRatingViewMediator>(instance.Model(), instance.Events(), instance.Controller());
///     }
class AbstractBossWindowView : public Component {
 public:
  // Who overrides these calls them too.

  /// Before it is seen.
  virtual void Init(const Ref<BossInstance>& instance) { _instance = instance; }
  void OnEnable() override;
  void Start() override;
  void OnDisable() override { EndMediator(); }
  void OnDestroy() override;

 protected:
  /// It gets its view later.
  virtual Ref<IViewMediator<>> CreateMediator(const BossInstance& instance) = 0;

 private:
  void SetViewIfReady();
  void EndMediator();

  Ref<BossInstance> _instance;
  Ref<IViewMediator<>> _mediator;
  bool _started = false;
};

/// The mediator of such a page.
template <class V>
using BossWindowViewMediator =
    AbstractCozyViewMediator<BossInstanceModel, BossInstanceEvents, BossInstanceController, V>;

/// For pages that may have nothing to list.
enum class WindowStates { UNKNOWN_STATE, EMPTY_STATE, DEFAULT_STATE };

}  // namespace boss
