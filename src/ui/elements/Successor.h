#pragma once

#include "engine/scene/Component.h"
#include "ui/elements/SecondPress.h"

/// On a button that takes another one's place, and takes back what that one did. It is deaf for a moment: two
/// quick presses on the other one aren't meant for it.
class Successor final : public Component {
 public:
  /// The same button has got another meaning.
  void Begin();

  void OnEnable() override { Begin(); }
  void Update() override;

 private:
  SecondPress _secondPress;
};
