/*
 * Runs the chat window's widgets: Awake joins their events to the handlers, and what has to be
 * decided elsewhere leaves through SendMessageEvent. Visitors pass through two steps, first
 * ordered into _finder, then filtered by the search into the list. The input gives way to a stub
 * while the player is banned.
 */
#include "clans/chat/ChatView.h"

#include "clans/chat/ChatMsgPresenter.h"
#include "engine/ui/TextField.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModChat.pb.h"

COMPONENT(chat::ChatView);

namespace chat {

void ChatView::Awake() {
  _sendMessageButton->ClickedEvent += {this, &ChatView::HandleSend};
  _messageTextInput->Input().SubmittedEvent += {this, &ChatView::HandleSend};
  _messageTextInput->OnStatusChanged += {this, &ChatView::HandleInputStatus};
  _visitorsSortControl->ComparerChangedEvent += {this, &ChatView::SortVisitors};
  _roomVisitorsSearchInputField->InputChangedEvent += {this, &ChatView::ShowVisitors};
  _smilesButton->ClickEvent += {this, &ChatView::HandleSmilesButton};
  _smilesView->ItemSelectedEvent += {this, &ChatView::InsertSmile};
  _banTitle->SetText(GameLocalization::GetValue("CHAT/INPUT_MESSAGE_BAN_STUB_TEXT") + ":");
}

void ChatView::OnDestroy() {
  _visitors.clear();
  _finder = {};
}

void ChatView::SetBan(const Ref<ChatBanData>& ban) {
  _inputRow->SetActive(!ban);
  _banStub->SetActive(static_cast<bool>(ban));
  _banBacktime->SetBackTime(ban ? ban->Backtime : nullptr);
  if (ban) {
    // Otherwise the panel would stay open and put smiles into an input that is hidden.
    CloseSmilePanel();
  }
}

void ChatView::HandleInputStatus(bool isValid) {
  // Being set back to true, as at the end of this method, must not start the flash again.
  if (isValid) {
    return;
  }
  _refusal->SetAlpha(1);
  // A fade still running from the letter before would pull the alpha down during the half second
  // of full sight.
  Tween::KillAll(*_refusal);
  Tween::Alpha(*_refusal, 0, 0.5f).Delay(0.5f);
  // The next refused letter counts again.
  _messageTextInput->SetStatus(true);
}

void ChatView::SetVisitors(std::vector<Ref<ChatVisitorData>> visitors) {
  _visitors = std::move(visitors);
  SortVisitors();
}

void ChatView::SortVisitors() {
  _finder.Set(
      _visitors, *_visitorsSortControl->SelectedFilter(),
      [](const Ref<ChatVisitorData>& visitor) { return &visitor->UserInfo->user_info(); },
      [](const Ref<ChatVisitorData>& visitor) { return visitor->IsModerator(); });
  ShowVisitors();
}

void ChatView::RemoveVisitor(const Ref<ChatVisitorData>& visitor) {
  // All three have to forget him: from _visitors he would return with the next sorting, from
  // _finder with the next search.
  std::erase(_visitors, visitor);
  _finder.Remove(visitor);
  _visitorsList->RemoveItem(visitor);
}

void ChatView::ShowSmiles(bool isShown) {
  _smilesButton->SetSelected(isShown);
  _smilesView->SetCurrentState(isShown ? SmilesViewStates::EXPAND : SmilesViewStates::ROLLED_UP);
}

void ChatView::InsertSmile(const protocol::dic::ChatSmileDic& smile) {
  // Only the first code is typed: of ":), :-)" that is ":)". With the caret at 3 it then stands at
  // 5, behind the smile. The caret must not lie past the text's end, or insert throws.
  const std::string code = smile.code().substr(0, smile.code().find(ChatMsgPresenter::SMILE_CODE_SEPARATOR));
  TextField& input = _messageTextInput->Input();
  const size_t caret = input.Caret();
  std::string text = input.GetText();
  input.SetText(text.insert(caret, code));
  input.SetCaret(caret + code.size());
  input.Focus();
}

}  // namespace chat
