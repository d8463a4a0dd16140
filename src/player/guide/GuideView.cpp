/*
 * Draws one hint and keeps it on its target. Run subscribes to the target and the config and draws
 * through Redraw; LateUpdate then moves the hole and the pointer along with the target and fades
 * everything in or out, depending on whether a press would get through. Stop unsubscribes by means
 * of _hint, so _hint may be replaced only through Stop. A resolved target and a click on the shade
 * both end in ResolveCompleteEvent, and it is up to the listener to bring the next step.
 */
#include "player/guide/GuideView.h"

#include <algorithm>

#include "data/rows/DicInterfaceExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/Time.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Handlers.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "player/guide/GuideViewMediator.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(guide::Description);
COMPONENT(guide::GuideView);

namespace guide {

namespace {

constexpr float FADE_DURATION = 0.25f;
constexpr float BLOCK_MOVE_DURATION = 0.5f;

Dicts Tables() { return Game::Instance()->Get<IDictProvider>()->D(); }

// Climbs the parents; an object counts as below itself, and null is below nothing.
bool IsBelow(const SceneObject* object, const SceneObject& above) {
  while (object && object != &above) {
    object = object->Parent();
  }
  return object;
}

}  // namespace

void Description::Show(const GuideConfig& config) {
  const auto& messages = config.StepDic->messages();
  for (const auto& label : _descriptions.All()) {
    // Only the first message is shown. Without one the labels are emptied, so no text of an
    // earlier step stays behind.
    label->SetText(messages.empty() ? "" : messages[0].message());
  }
  const uint32_t aprId = config.Layout().AprId;
  const auto apr = aprId ? DictExt::GetApr(Tables(), aprId) : nullptr;
  for (const auto& portrait : _aprs.All()) {
    // Id 0 and an id without a row both hide the portraits.
    portrait->GetObject().SetActive(static_cast<bool>(apr));
    portrait->SetAssetId(apr ? AprDicExt::GetTutorialGuideAssetId(*apr) : "");
  }
  SetCurrentState(config.Layout().AprLayout);
}

void GuideView::Start() {
  _graphicPointer->SetInteractable(false);
  Listen(_shapePointer->Overlap(), &Overlap::ClickEvent, {this, &GuideView::HandleShadeClicked});
  // Has to come before the mediator is made: its SetupView runs a step that is already current,
  // and a later Stop would take that down again.
  Stop();
  _mediator = GuideViewMediator::TryMake(*this);
}

void GuideView::OnDestroy() {
  Stop();
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

void GuideView::Run(const GuideModel::Hint& hint) {
  // Drops the subscriptions to the previous hint while _hint still names it.
  Stop();
  _hint = hint;
  hint.Config->LayoutChangedEvent += {this, &GuideView::Redraw};
  _content->SetActive(true);
  // Starts unseen and out of the way; LateUpdate fades it in once the target can be reached.
  _group->SetAlpha(0);
  _group->SetTakesHits(false);
  hint.Target->ResolveEvent += {this, &GuideView::HandleResolved};
  Redraw();
}

void GuideView::Stop() {
  // Emptying _hint makes a repeated Stop harmless to the subscriptions: the second one merely
  // hides the content again.
  if (const auto hint = std::exchange(_hint, {})) {
    hint.Target->ResolveEvent -= {this, &GuideView::HandleResolved};
    hint.Config->LayoutChangedEvent -= {this, &GuideView::Redraw};
  }
  _content->SetActive(false);
}

void GuideView::Redraw() {
  TargetPointerConfig pointer = _hint.Config->Layout().TargetPointer;
  Ref<Sprite> shape;
  if (const auto own = _hint.Target->Override<IOverrideGuideShapePointer>()) {
    shape = own->GetShape();
    // Changes the local copy, so the layout itself keeps its shape and outline.
    pointer.Shape = TargetPointerShape::RECTANGLE;
    pointer.OutlineDisabled = true;
  }
  _shapePointer->StartDraw(pointer, _hint.Target->LitRect(), shape);
  ShowPointer();
  ShowText();
}

void GuideView::ShowText() {
  const StepLayoutConfig& layout = _hint.Config->Layout();
  const std::string text = TutorialStepDicExt::GetDialog(*_hint.Config->StepDic);
  const bool isInBubble = layout.Revision > 0;
  _messageBubble->GetObject().SetActive(!text.empty() && isInBubble);
  _description->GetObject().SetActive(!text.empty() && !isInBubble);
  if (text.empty()) {
    return;
  }
  if (isInBubble) {
    MessageBubbleViewArgs args = layout.BubbleMessageArgs;
    args.Text = text;
    _messageBubble->Init(args);
    return;
  }
  _description->Show(*_hint.Config);
  RectTransform& block = _description->GetRect();
  // The size read below must already be that of the new text.
  block.RebuildNow();
  const Vector2 free = _content->GetRect().Size() - block.Size();
  // In a content 1000 high, a block of 200 leaves 800 free, so BlockY 0.5 puts it at y = -400.
  // BlockX counts in the block's own width: 0.5 of 600 is x = 300.
  Tween::AnchoredMove(block, {block.Size().x * layout.BlockX, -free.y * layout.BlockY}, BLOCK_MOVE_DURATION)
      .Ease(Ease::OUT_QUAD);
}

void GuideView::ShowPointer() {
  const GraphicPointerConfig& pointer = _hint.Config->Layout().GraphicPointerConfig;
  const auto row = DictExt::GetTutorialUIPointerDic(Tables(), pointer.GraphicPointerId);
  _graphicPointer->SetAssetId("");
  _graphicPointer->SetAssetId(row ? AssetOrNone(TutorialUIPointerDicExt::GetView, *row) : "");
  if (const auto own = _hint.Target->Override<IOverrideGuideGraphicPointerAnimationState>()) {
    _graphicPointer->PlayAnimation(own->GetState());
  }
  _graphicPointer->GetObject().SetLocalRotation(pointer.Angle);
  _graphicPointer->GetObject().SetLocalScale({pointer.Scale.x, pointer.Scale.y, 1});
  PlacePointer();
}

void GuideView::PlacePointer() {
  const auto own = _hint.Target->Override<IOverrideGuideGraphicPointerPosition>();
  // For a hole 200 wide, an offset of x = 1 gives 200 / 2 * 1 = 100, its right edge. A target's
  // own position replaces this offset but is still added to the hole's position.
  const Vector2 offset =
      own ? own->GetPosition()
          : _shapePointer->HoleSize() / 2 * _hint.Config->Layout().GraphicPointerConfig.Offset;
  _graphicPointer->GetRect().SetAnchoredPosition(_shapePointer->HolePosition() + offset);
}

void GuideView::LateUpdate() {
  if (!_hint) {
    return;
  }
  const Rect target = _hint.Target->ScreenRect();
  const Rect lit = _hint.Target->LitRect();
  // Goes before PlacePointer, which reads the position and size of the hole.
  _shapePointer->Follow(lit);
  _shapePointer->SetOpenPlace(lit == target ? std::nullopt : std::optional(target));
  PlacePointer();
  const bool isInReach = IsTargetInReach();
  _group->SetTakesHits(isInReach);
  // A frame of 0.05 s changes the alpha by 0.05 / 0.25 = 0.2, so a full fade takes five such
  // frames.
  const float step = Time::Delta() / FADE_DURATION;
  _group->SetAlpha(std::clamp(_group->Alpha() + (isInReach ? step : -step), 0.0f, 1.0f));
}

bool GuideView::IsTargetInReach() const {
  SceneObject& target = _hint.Target->GetComponent().GetObject();
  // The guide lies above the target and would be hit itself. The caller has to set the flag again
  // afterwards, as LateUpdate does with the result.
  _group->SetTakesHits(false);
  const Ref<SceneObject> hit = Canvases::Get().Hit(_hint.Target->ScreenRect().Center());
  // A hit beside the target will do if the same click handler gets it, for instance the background
  // of the button whose label is the target.
  return hit && (IsBelow(hit.Get(), target) ||
                 NearestWith<IPointerClickHandler>(hit.Get()) == NearestWith<IPointerClickHandler>(&target));
}

void GuideView::HandleShadeClicked() {
  if (_hint) {
    // Passes a copy of the reference, because a listener may call Run or Stop and so replace _hint
    // while the event is still being handled.
    ResolveCompleteEvent(Ref<GuideConfig>(_hint.Config));
  }
}

}  // namespace guide
