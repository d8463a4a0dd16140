/*
 * Declares the window that holds the auction view; its arguments add nothing to the base, and
 * showing it builds the rest.
 */
#pragma once

#include "ui/windows/ClosableBaseWindow.h"

class AuchanView;

class AuchanWindowArgs final : public BaseWindowArgs {};

/// The auction store.
class AuchanWindow final : public ClosableBaseWindow<AuchanWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Auchan/AuchanWindow";

 protected:
  void OnShow(AuchanWindowArgs& args) override;

 private:
  Authored<AuchanView> _auchanView{"_auchanView"};
};
