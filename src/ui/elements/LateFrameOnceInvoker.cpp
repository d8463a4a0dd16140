#include "engine/scene/AuthoredEvent.h"
#include "engine/scene/Component.h"

/// Lets a template call something once, at the end of the first frame that shows it: `someCall="#list.Open"`.
class LateFrameOnceInvoker final : public Component {
 public:
  AuthoredEvent<> SomeCall{"someCall"};

  void LateUpdate() override {
    if (!std::exchange(_isCall, true)) {
      SomeCall();
    }
  }

 private:
  bool _isCall = false;
};

COMPONENT(LateFrameOnceInvoker);
