#pragma once

#include <string>

#include "engine/ui/Text.h"
#include "ui/windows/ClosableBaseWindow.h"

class CodeDisplayWindowArgs final : public BaseWindowArgs {
 public:
  explicit CodeDisplayWindowArgs(std::string code) : Code(std::move(code)) {}

  const std::string Code;
};

/// The code for another device. A press copies it.
class CodeDisplayViewWindow final : public WindowWhitCloseButton<CodeDisplayWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/AccountLinker/CodeDisplayViewWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(CodeDisplayWindowArgs& args) override;
  void HandleClick();

  Authored<Text> _codeTextField{"_codeTextField"};
  Authored<Button> _codeButton{"_codeButton"};
};
