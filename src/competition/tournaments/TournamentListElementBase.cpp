/*
 * Shows one tournament kind as a pressable element whose press goes to a handler supplied from
 * outside.
 */
#include "competition/tournaments/TournamentListElementBase.h"

#include "engine/ui/CanvasGroup.h"
#include "ui/IGuideTarget.h"

void TournamentListElementBase::SetSelected(bool selected) {
  _selectedImage->SetActive(selected);
  _borderImage->SetActive(!selected);
}

void TournamentListElementBase::SetPale(bool isPale) {
  constexpr float PALE = 0.5f;
  Get<CanvasGroup>()->SetAlpha(isPale ? PALE : 1);
}

void TournamentListElementBase::OnPointerClick(PointerData&) {
  // The press may end the window.
  const auto clicked = ClickEventHandler;
  // The copy is called because closing the window may run Dispose, which empties ClickEventHandler
  // while it would still be running.
  clicked(Ref<TournamentListElementBase>(this));
}

void TournamentListElementBase::CheckGuideTarget(uint32_t typeId) {
  if (const auto target = Get<IGuideTarget>()) {
    target->GetComponent().SetEnabled(target->CheckParams({Index, typeId}));
  }
}
