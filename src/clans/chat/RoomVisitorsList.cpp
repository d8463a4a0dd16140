/*
 * Lists visitors as rows with face, nick, level and icons, and reports clicks on them. The adapter
 * holds the data and fills rows on demand; each row keeps the visitor it shows and draws itself
 * from him. A change to a visitor redraws only the visible rows, while a removal also renumbers
 * the rows behind it so that their grounds keep alternating.
 */
#include "clans/chat/RoomVisitorsList.h"

#include <algorithm>

#include "data/tables/DictExt.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "session/managers/DuelManager.h"
#include "views/players/UserMenu.h"

COMPONENT(chat::VisitorItemRenderer);
COMPONENT(chat::ChatRoomVisitorsListAdapter);

namespace chat {
namespace {

class ChatVisitorViewsHolder final : public ListHolder {
 public:
  Ref<VisitorItemRenderer> ItemRenderer;

 private:
  void CollectViews() override { ItemRenderer = Root().Get<VisitorItemRenderer>(); }
};

}  // namespace

void VisitorItemRenderer::Awake() {
  _attackButton->ClickedEvent += {this, &VisitorItemRenderer::HandleAttack};
  _face->MakeContext = {this, &VisitorItemRenderer::MakeMenuContext};
}

void VisitorItemRenderer::OnDestroy() {
  MakeContext = {};
  _data = nullptr;
}

void VisitorItemRenderer::SetIndex(int index) {
  // Indices 0 and 2 get the even look, index 1 the other.
  GetRect().SetLook(index % 2 == 0 ? *_evenLook : *_notEvenLook);
}

void VisitorItemRenderer::SetData(Ref<ChatVisitorData> data) {
  _data = std::move(data);
  Render();
}

void VisitorItemRenderer::Render() {
  const bool isModerator = _data->IsModerator();
  const bool isBanned = _data->IsBanned();
  _face->SetUserData(_data->User);
  // The nick is escaped because the field reads markup: tags within a nick must appear as plain
  // text. Kept in _title without the underline, which the pointer handlers add and take away: a
  // banned "Bram" is "<s>Bram", and "<u><s>Bram" under the pointer.
  _title = (isBanned ? "<s>" : "") + EscapeMarkup(_data->Nick());
  _titleField->SetText(_title);
  _levelField->SetText(std::to_string(_data->Level()));
  // A visitor without user data has no cult, and the empty row then hides the icon.
  const auto cult = _data->User ? _data->User->CultDic() : Row<protocol::dic::CultDic>();
  _cultIcon->SetCultDic(cult);
  // At most one of the three icons shows: moderator comes before banned, banned before cult. A
  // banned moderator keeps his icon, and only the struck nick tells of the ban.
  _cultIcon->GetObject().SetActive(cult && !isModerator && !isBanned);
  _moderatorIcon->SetActive(isModerator);
  _visitorBannedIcon->SetActive(isBanned && !isModerator);
  // Rows are reused for other visitors, so the button is set either way and not merely switched
  // on.
  _attackButton->GetObject().SetActive(_data->IsVulnerable);
}

void VisitorItemRenderer::HandleAttack() {
  Game::Instance()->Get<DuelManager>()->ShowDuelWindow(_data->User);
}

void ChatRoomVisitorsListAdapter::RemoveItem(const Ref<ChatVisitorData>& visitor) {
  const auto found = std::find(_data.begin(), _data.end(), visitor);
  // A visitor who is not in the list is ignored.
  if (found != _data.end()) {
    _data.RemoveOne(static_cast<int>(found - _data.begin()));
  }
}

void ChatRoomVisitorsListAdapter::UpdateItem(const Ref<ChatVisitorData>& visitor) {
  // Compares by reference, so the changed visitor must be the same object that the list holds.
  for (const auto& holder : VisibleHolders()) {
    const auto& row = static_cast<ChatVisitorViewsHolder&>(*holder).ItemRenderer;
    if (row->Data() == visitor) {
      row->Render();
    }
  }
}

Ref<ListHolder> ChatRoomVisitorsListAdapter::CreateViewsHolder(int index) {
  const auto holder = Make<ChatVisitorViewsHolder>();
  holder->Init(RowTemplate(), Content(), index);
  holder->ItemRenderer->ClickEvent += {this, &ChatRoomVisitorsListAdapter::HandleClicked};
  // The row gets a copy on creation; later changes to the adapter's MakeContext do not affect it.
  holder->ItemRenderer->MakeContext = MakeContext;
  return holder;
}

void ChatRoomVisitorsListAdapter::UpdateViewsHolder(ListHolder& holder) {
  const auto& row = static_cast<ChatVisitorViewsHolder&>(holder).ItemRenderer;
  row->SetIndex(holder.ItemIndex());
  row->SetData(_data[holder.ItemIndex()]);
}

void ChatRoomVisitorsListAdapter::OnIndexChanged(ListHolder& holder) {
  // The row still shows the same visitor, only at another place, so the ground is changed without
  // drawing the rest again.
  static_cast<ChatVisitorViewsHolder&>(holder).ItemRenderer->SetIndex(holder.ItemIndex());
}

void ChatRoomVisitorsListAdapter::OnDestroy() {
  // The base class goes first; afterwards the callback and the visitors are released.
  ScrollList::OnDestroy();
  MakeContext = {};
  _data.ResetItems({});
}

}  // namespace chat
