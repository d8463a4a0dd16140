#pragma once

#include "clans/chat/ChatData.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListStore.h"
#include "engine/ui/Text.h"
#include "views/players/CultViews.h"
#include "views/players/UserView.h"

namespace chat {

/// Somebody who is in the room, or a favourite.
class VisitorItemRenderer final : public Component,
                                  public IPointerClickHandler,
                                  public IPointerEnterHandler,
                                  public IPointerExitHandler {
 public:
  /// The place in the list, by which rows have two grounds.
  void SetIndex(int index);
  const Ref<ChatVisitorData>& Data() const { return _data; }
  void SetData(Ref<ChatVisitorData> data);
  /// Shows the same one anew.
  void Render();

  Event<Ref<ChatVisitorData>> ClickEvent;
  /// For a press on the face.
  MakeChatMenuContext MakeContext;

  void Awake() override;
  void OnDestroy() override;
  void OnPointerClick(PointerData&) override { ClickEvent(_data); }
  void OnPointerEnter(PointerData&) override { _titleField->SetText("<u>" + _title); }
  void OnPointerExit(PointerData&) override { _titleField->SetText(_title); }

 private:
  Ref<UserMenuContext> MakeMenuContext() { return MakeContext(_data, {}); }
  void HandleAttack();

  Authored<players::UserView> _face{"_face"};
  Authored<Text> _titleField{"_titleField"};
  Authored<Text> _levelField{"_levelField"};
  Authored<CultView> _cultIcon{"_cultIcon"};
  // In the cult's place.
  Authored<SceneObject> _moderatorIcon{"_moderatorIcon"};
  Authored<SceneObject> _visitorBannedIcon{"_visitorBannedIcon"};
  /// For a duel.
  Authored<Button> _attackButton{"_attackButton"};
  Authored<std::string> _evenLook{"_evenLook", "rowDark"};
  Authored<std::string> _notEvenLook{"_notEvenLook", "rowLight"};
  std::string _title;
  Ref<ChatVisitorData> _data;
};

class ChatRoomVisitorsListAdapter final : public ScrollList {
 public:
  void SetItems(std::vector<Ref<ChatVisitorData>> items) { _data.ResetItems(std::move(items)); }
  void RemoveItem(const Ref<ChatVisitorData>& visitor);
  /// What is known of him has changed.
  void UpdateItem(const Ref<ChatVisitorData>& visitor);

  Event<Ref<ChatVisitorData>> ItemClickedEvent;
  /// For presses on faces; before the first item.
  MakeChatMenuContext MakeContext;

  void OnDestroy() override;

 private:
  Ref<ListHolder> CreateViewsHolder(int index) override;
  void UpdateViewsHolder(ListHolder& holder) override;
  void OnIndexChanged(ListHolder& holder) override;

  void HandleClicked(Ref<ChatVisitorData> visitor) { ItemClickedEvent(visitor); }

  ListStore<Ref<ChatVisitorData>> _data{*this};
};

}  // namespace chat
