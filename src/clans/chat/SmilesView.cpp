/*
 * Offers smiles to choose from and slides them in and out. SetSmiles makes a view for each smile
 * whose picture exists, and a click on one is reported with its table row. A change of state
 * starts a slide from wherever the content is, and the end of the slide either lifts the clipping
 * or hides the whole view.
 */
#include "clans/chat/SmilesView.h"

#include "engine/draw/Pictures.h"
#include "engine/ui/PointerData.h"
#include "protocol/Dic.pb.h"

COMPONENT(chat::SmileItemView);
COMPONENT(chat::SmilesView);

namespace chat {

using protocol::dic::ChatSmileDic;

std::string SmileSpriteName(const ChatSmileDic& smile) {
  const std::string& path = smile.img_url();
  // Takes the file's name without folder and extension: "a/b/grin.png" gives "grin". Without a
  // slash, npos + 1 is 0 and the whole path is used; without a dot nothing is cut off.
  const std::string name = path.substr(path.rfind('/') + 1);
  return name.substr(0, name.rfind('.'));
}

void SmileItemView::SetSmileDic(const ChatSmileDic& smile) {
  _smileDic = &smile;
  _textField->SetText("<sprite name=\"" + SmileSpriteName(smile) + "\"/>");
}

void SmilesView::SetSmiles(Dicts dicts) {
  // The old views point into the old tables, so they are told to go before _dicts is replaced.
  // Keeping _dicts is what holds the rows of the new views alive.
  _movingContent->DestroyChildren();
  _dicts = std::move(dicts);
  for (const ChatSmileDic& smile : _dicts->chat_smiles()) {
    if (Pictures::Get().Find(SmileSpriteName(smile))) {
      const auto view = _smileTemplate.Make(_movingContent.Get());
      view->SetSmileDic(smile);
      view->ClickHandler().OnClickEvent += {this, &SmilesView::HandleClicked};
    }
  }
}

void SmilesView::HandleClicked(PointerData& data) {
  ItemSelectedEvent(data.clickedObject->Get<SmileItemView>()->SmileDic());
}

void SmilesView::SetClips(bool clips) {
  GetRect().Style().clips = clips;
  GetRect().MarkForRebuild();
}

void SmilesView::HandleCurrentStateChanged(SmilesViewStates fromState, SmilesViewStates toState) {
  ComponentWithStates::HandleCurrentStateChanged(fromState, toState);
  // A slide still running would otherwise move the content against the new one.
  _tweenContainer.StopAllTweens();
  // Must be read before the next line activates the object.
  const bool wasHidden = !GetObject().IsActive();
  GetObject().SetActive(true);
  SetClips(true);
  // The parts know their size only now.
  GetRect().RebuildNow();
  // The content's own height below its resting place: with a height of 120 it slides between -120
  // and 0.
  const float hidden = -_movingContent->GetRect().Size().y;
  // Only a hidden view starts from the bottom; one caught in mid-slide turns round where it is.
  if (wasHidden) {
    _movingContent->GetRect().SetAnchoredPosition({0, hidden});
  }
  if (toState == SmilesViewStates::EXPAND) {
    _tweenContainer.AddTween(Tween::AnchoredMoveY(*_movingContent, 0, _rolleupToExpandDuration)
                                 .OnComplete({this, &SmilesView::SetClips, false}));
  } else {
    // The object stays active until the slide has ended, as the movement would not be seen
    // otherwise.
    _tweenContainer.AddTween(Tween::AnchoredMoveY(*_movingContent, hidden, _rolleupToExpandDuration)
                                 .OnComplete({this, &SmilesView::HandleRolledUp}));
  }
}

}  // namespace chat
