#pragma once

#include "ui/states/ButtonWithCost.h"
#include "ui/states/ImageWithStates.h"

class Text;

enum class BuildButtonState { UNKNOWN_STATE, Build, Upgrade, Accelerate };
enum class SpellButtonState { UNKNOWN_STATE, Learn, Upgrade, Accelerate };

/// A button with a price whose picture and caption follow what it does now.
template <class TState>
class CaptionedButtonWithStates : public ImageWithStates<TState> {
 public:
  using State = TState;

  ::ButtonWithCost& ButtonWithCost() const { return *_buttonWithCost; }

 protected:
  void HandleCurrentStateChanged(TState fromState, TState toState) override;
  /// The key of the caption in a state.
  virtual const char* CaptionKey(TState state) const = 0;

 private:
  Authored<::ButtonWithCost> _buttonWithCost{"_buttonWithCost"};
  Authored<Text> _text{"_text"};
};

/// In the windows of buildings.
class BuildButtonWithStates final : public CaptionedButtonWithStates<BuildButtonState> {
  const char* CaptionKey(BuildButtonState state) const override;
};

/// In the spell school.
class SpellButtonWithStates final : public CaptionedButtonWithStates<SpellButtonState> {
  const char* CaptionKey(SpellButtonState state) const override;
};
