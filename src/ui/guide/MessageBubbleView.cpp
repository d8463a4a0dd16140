#include "ui/guide/MessageBubbleView.h"

#include "engine/ui/Text.h"

void MessageBubbleView::Init(const MessageBubbleViewArgs& args) {
  if (args.Size) {
    GetRect().Style().width = args.Size->x;
    GetRect().MarkForRebuild();
  }
  SetCurrentState(args.State);
  SetText(args.Text);
  SetPosition(args.NormalizedX, args.NormalizedY);
}

void MessageBubbleView::SetText(std::string_view text) { _text->SetText(text); }

void MessageBubbleView::SetPosition(float normalizedX, float normalizedY) {
  // Hanging by the same share of its own size, it stays inside when its text grows.
  const Vector2 place{normalizedX, 1 - normalizedY};
  GetRect().SetPivot(place);
  GetRect().SetAnchors(place, place);
  GetRect().SetAnchoredPosition({});
}

COMPONENT(MessageBubbleView);
