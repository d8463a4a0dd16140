/*
 * Gathers log lines while enabled and shows them in a panel that can be opened and closed. Each
 * written line goes into a short queue and raises a flag; LateUpdate rebuilds the text from the
 * queue only if the flag is up and the panel open. Many lines in one frame thus cost a single
 * rebuild, and a closed panel costs none.
 */
#include "ui/dev/GameConsole.h"

#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

COMPONENT(GameConsole);

namespace {

constexpr size_t MAX_LINES = 60;
/// Of a line; the log file has the rest.
constexpr size_t MAX_LENGTH = 400;

}  // namespace

void GameConsole::Awake() {
  _closeButton->ClickedEvent += {this, &GameConsole::Hide};
  SetEnabled(Device::Get().IsDevelopment());
}

void GameConsole::OnEnable() { Log::WrittenEvent() += {this, &GameConsole::HandleWritten}; }

void GameConsole::OnDisable() {
  Log::WrittenEvent() -= {this, &GameConsole::HandleWritten};
  // An open panel would otherwise stay on the screen with lines that no longer move.
  Hide();
}

void GameConsole::AddAction(const std::string& name, Callback<void()> action) {
  const Ref<Button> button = _action.Make(_actions.Get());
  // The object's name is the key by which RemoveAction finds the button again.
  button->GetObject().SetName(name);
  button->GetBelow<Text>()->SetText(name);
  button->ClickedEvent += std::move(action);
}

void GameConsole::RemoveAction(const std::string& name) {
  for (const auto& button : _actions->Children()) {
    if (button->Name() == name) {
      button->Destroy();
    }
  }
}

void GameConsole::Show() {
  if (IsEnabled()) {
    _panel->SetActive(true);
    // Makes LateUpdate fill the text at each opening, even if no line has come since.
    _hasNews = true;
  }
}

void GameConsole::Hide() { _panel->SetActive(false); }

void GameConsole::HandleWritten(const Log::Entry& entry) {
  std::string line = entry.text.substr(0, MAX_LENGTH);
  // Not in the middle of a letter.
  while (line.size() < entry.text.size() && (entry.text[line.size()] & 0xC0) == 0x80) {
    // In UTF-8 the later bytes of a letter have the form 10xxxxxx. If a two-byte letter lies at
    // bytes 399 and 400, the cut leaves half of it; byte 399 goes too, and the line ends with 399
    // bytes.
    line.pop_back();
  }
  _lines.push_back(std::move(line));
  if (_lines.size() > MAX_LINES) {
    _lines.pop_front();
  }
  _hasNews = true;
}

void GameConsole::LateUpdate() {
  if (_hasNews && _panel->IsActive()) {
    _hasNews = false;
    std::string text;
    for (const std::string& line : _lines) {
      text += line + "\n";
    }
    _text->SetText(text);
  }
}
