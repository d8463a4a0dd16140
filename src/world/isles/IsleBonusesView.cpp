/*
 * Shows the bonuses on an isle's tree, with one pooled view for each place, and has them collected
 * together. The mediator matches the isle's bonus ids with the static tables, caches the result
 * and has the view add or remove what differs. A press on any bonus travels through the views'
 * events to HandleBonusClicked, which collects, offers a licence or asks first. Each collected
 * event then starts a flight to the purse and a fade, after which the bonus's view returns to the
 * pool.
 */
#include "world/isles/IsleBonusesView.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/rows/DicIslesExt.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/ModWorld.pb.h"
#include "ui/IGuideTarget.h"
#include "ui/windows/DialogWindow.h"
#include "views/dialogs/BuyLicenseDialogWindow.h"
#include "world/sky/WorldView.h"

using GameLocalization::GetValue;
using namespace protocol::consts;
using protocol::dic::TreeBonusAnimation;

COMPONENT(world::IsleBonusView);
COMPONENT(world::IsleBonusesView);

namespace world {

namespace {

constexpr float BONUS_HIDE_DURATION = 0.2f;
constexpr float BONUS_HIDE_OFFSET = 20;
constexpr float BONUS_APPEAR_DURATION = 0.35f;
constexpr float BONUS_APPEAR_STEP = 0.08f;

std::string PictureOf(const TreeBonusAnimation& row, Resources resource) {
  switch (resource) {
    case ENERGY:
      return TreeBonusAnimationExt::GetEnergyAssetId(row);
    case DIAMONDS:
      return TreeBonusAnimationExt::GetDiamondsAssetId(row);
    case CRYSTALS:
      return TreeBonusAnimationExt::GetCrystalAssetId(row);
    default:
      return "";
  }
}

void TellOfDiamondIsle() {
  const auto args = Make<AlertArgs>();
  args->Title = GetValue("DIAMOND_ISLE_FOUND_WINDOW/TITLE");
  args->Description = GetValue("DIAMOND_ISLE_FOUND_WINDOW/DESC");
  Alert::Show(args);
}

}  // namespace

// One of them

void IsleBonusView::Awake() {
  Listen(_spriteLoader, &GameSpriteRendererLoaderInteractable::ClickEvent,
         {this, &IsleBonusView::HandleClicked});
  Listen(_spriteLoader, &GameSpriteRendererLoaderInteractable::ReadyEvent,
         {this, &IsleBonusView::HandleReady});
}

void IsleBonusView::HandleClicked() {
  ResolveEvent(*this);
  ClickEvent();
}

void IsleBonusView::HandleReady() {
  if (const auto target = Get<IGuideTarget>()) {
    // Waits for the picture, as Bounds is taken from it, and enables the target only if its
    // parameters accept this bonus id.
    target->GetComponent().SetEnabled(target->CheckParams({_bonusId}));
  }
}

void IsleBonusView::OnEnable() {
  // With the picture there already, ReadyEvent needn't come again, so the guide target is set up
  // here.
  if (_spriteLoader->IsReady()) {
    HandleReady();
  }
}

void IsleBonusView::OnDisable() {
  if (const auto target = Get<IGuideTarget>()) {
    target->GetComponent().SetEnabled(false);
  }
}

void IsleBonusView::Init(uint32_t bonusId, uint32_t positionId, Vector2 position) {
  _bonusId = bonusId;
  _positionId = positionId;
  GetObject().SetName("Bonus_" + std::to_string(positionId));
  // Turns y around and moves from the picture's corner by the offset. With an offset of 32, the
  // position (100, 50) becomes (132, -82).
  GetObject().SetLocalPosition({_resourceOffset + position.x, -_resourceOffset - position.y, 0});
}

bool IsleBonusView::IsSame(uint32_t bonusId, const std::string& assetId) const {
  // A bonus that is rising is being collected and doesn't count as the same, so AddBonus replaces
  // it instead of keeping it.
  return bonusId == _bonusId && assetId == _spriteLoader->AssetId() && !_rise.IsRunning();
}

void IsleBonusView::Appear(float delay) {
  // Shrunk to nothing at once, so that it can't be seen while it waits for its turn.
  GetObject().SetLocalScale(0);
  _appearing = Tween::Scale(GetObject(), 1, BONUS_APPEAR_DURATION).Ease(Ease::OUT_BACK).Delay(delay);
}

void IsleBonusView::Collect(Callback<void()> done) {
  // Switched off before the tweens start, so that a bonus on its way out takes no second press.
  _spriteLoader->SetInteractable(false);
  _fade = Tween::Alpha(_spriteLoader->SpriteRenderer(), 0, BONUS_HIDE_DURATION).Ease(Ease::OUT_QUAD);
  // Only the rise carries the callback. The fade lasts just as long, so both are through when the
  // view is released.
  _rise = Tween::LocalMoveY(this, GetObject().LocalPosition().y + BONUS_HIDE_OFFSET, BONUS_HIDE_DURATION)
              .Ease(Ease::OUT_QUAD)
              .OnComplete(std::move(done));
}

void IsleBonusView::Reset() {
  // The tweens are stopped first, since one still running would go on changing an object that is
  // back in the pool. The scale is restored because Appear may have been cut short.
  _appearing.Kill();
  _rise.Kill();
  _fade.Kill();
  GetObject().SetLocalScale(1);
  _spriteLoader->SetAssetId("");
  GetObject().SetActive(false);
}

// All of them

void IsleBonusesView::AddBonus(const TreeBonusAnimation& row, Vector2 position, const std::string& assetId) {
  if (const auto there = Find(row.position_id()); there && there->IsSame(row.bonus_id(), assetId)) {
    // SetInteractable may have switched it off while the player was elsewhere, so a bonus that
    // stays has to be switched on again.
    there->SpriteLoader().SetInteractable(true);
    return;
  }
  RemoveBonus(row.position_id());
  if (!_pool) {
    _pool = Make<SceneObjectPool<IsleBonusView>>(_bonus, GetObject());
  }
  const auto view = _pool->Get();
  view->GetObject().SetActive(true);
  view->Init(row.bonus_id(), row.position_id(), position);
  view->ClickEvent += {this, &IsleBonusesView::HandleClicked};
  view->SpriteLoader().SetAssetId(assetId);
  view->SpriteLoader().SetInteractable(true);
  _views[row.position_id()] = view;
}

void IsleBonusesView::RemoveBonus(uint32_t positionId) {
  if (const auto found = _views.find(positionId); found != _views.end()) {
    // Held by value, as erasing the entry drops the map's own reference.
    const auto view = found->second;
    _views.erase(found);
    // The pool hands the view out again and AddBonus subscribes each time. Left in place, the old
    // handler would make one press count twice.
    view->ClickEvent -= {this, &IsleBonusesView::HandleClicked};
    view->Reset();
    _pool->Release(view);
  }
}

std::vector<uint32_t> IsleBonusesView::Places() const {
  // A copy of the keys, so that a caller can remove bonuses while going through them.
  std::vector<uint32_t> places;
  for (const auto& [place, view] : _views) {
    places.push_back(place);
  }
  return places;
}

Ref<IsleBonusView> IsleBonusesView::Find(uint32_t positionId) const {
  const auto found = _views.find(positionId);
  return found != _views.end() ? found->second : Ref<IsleBonusView>();
}

void IsleBonusesView::ShowBonusCollected(uint32_t positionId) {
  if (const auto fruit = Find(positionId)) {
    // The view stays in the map until the rise ends. Should the place be filled anew before that,
    // AddBonus goes through RemoveBonus, whose Reset kills this tween.
    fruit->Collect({this, &IsleBonusesView::RemoveBonus, positionId});
  }
}

float IsleBonusesView::ShowArrival() {
  float delay = 0;
  for (const auto& [place, view] : _views) {
    view->Appear(delay);
    delay += BONUS_APPEAR_STEP;
  }
  // For three bonuses the delays are 0, 0.08 and 0.16, and the result is 0.24 + 0.35 = 0.59
  // seconds, one step after the last has finished. Without bonuses it is 0.35.
  return delay + BONUS_APPEAR_DURATION;
}

void IsleBonusesView::Clear() {
  // RemoveBonus erases from the map, which would break a range loop over it, so the first entry is
  // taken until none is left.
  while (!_views.empty()) {
    RemoveBonus(_views.begin()->first);
  }
}

void IsleBonusesView::SetInteractable(bool interactable) {
  for (const auto& [place, view] : _views) {
    view->SpriteLoader().SetInteractable(interactable);
  }
}

Ref<Object> IsleBonusesView::MakeMediator(const UserIsle& isle) {
  return Make<IsleBonusesViewMediator>(Ref<IsleBonusesView>(this), isle.Model(), isle.Events(),
                                       isle.Controller());
}

void IsleBonusesViewMediator::SetupView(const Ref<IsleBonusesView>& view) {
  Listen(Events(), &UserIsleEvents::IsCurrentChangedEvent, {this, &IsleBonusesViewMediator::SetupBonuses});
  Listen(Events(), &UserIsleEvents::IsleInformationChangedEvent,
         {this, &IsleBonusesViewMediator::HandleInformationChanged});
  Listen(Events(), &UserIsleEvents::IsleBonusCollectedEvent,
         {this, &IsleBonusesViewMediator::HandleCollected});
  Listen(Events(), &UserIsleEvents::DiamondIsleFoundEvent,
         {this, &IsleBonusesViewMediator::HandleDiamondIsleFound});
  Listen(view, &IsleBonusesView::BonusClickedEvent, {this, &IsleBonusesViewMediator::HandleBonusClicked});
  SetupBonuses();
}

const std::vector<IsleBonusesViewMediator::Bonus>& IsleBonusesViewMediator::Bonuses() {
  // Found once and kept, even if empty, until HandleInformationChanged clears it. The rows are
  // pointers into the model's static data.
  if (!_bonuses) {
    _bonuses = FindBonuses();
  }
  return *_bonuses;
}

std::vector<IsleBonusesViewMediator::Bonus> IsleBonusesViewMediator::FindBonuses() const {
  const auto& dic = Model()->IsleInfoDic();
  const auto& information = Model()->IsleInformation();
  std::vector<Bonus> bonuses;
  if (!dic || !information) {
    return bonuses;
  }
  const auto& kinds = information->bonus_ids();
  std::map<uint32_t, const TreeBonusAnimation*> rows;
  for (int64_t place = 0; place < kinds.size(); ++place) {
    // The rows are a table of kinds by places.
    const uint32_t kind = kinds.Get(static_cast<int>(place));
    // Kinds count from 1, and 0 means an empty place. With 5 places, kind 2 at place 2 gives 2 + 5
    // * 1 = 7. The sum is done in 64 bits, so kind 0 gives a negative number instead of wrapping
    // around, and a kind beyond the table fails the size check.
    const int64_t index = place + kinds.size() * (int64_t{kind} - 1);
    if (kind != 0 && index < dic->bonus_animations_size()) {
      const auto& row = dic->bonus_animations(static_cast<int>(index));
      rows[row.position_id()] = &row;
    }
  }
  // The result follows the order of the positions, not of the ids, and positions without a
  // matching row are left out.
  for (const auto& position : dic->bonus_positions()) {
    if (const auto row = rows.find(position.position_id()); row != rows.end()) {
      const auto& point = position.position();
      bonuses.push_back({row->second, {static_cast<float>(point.x()), static_cast<float>(point.y())}});
    }
  }
  return bonuses;
}

void IsleBonusesViewMediator::SetupBonuses() {
  // On an isle where the player isn't, the bonuses stay as they are and only stop taking presses.
  if (!Model()->IsCurrentIsle) {
    View()->SetInteractable(false);
    return;
  }
  // Places that are no longer listed are cleared first; AddBonus then deals with those that are
  // new or have changed.
  for (const uint32_t place : View()->Places()) {
    if (std::ranges::none_of(Bonuses(),
                             [&](const Bonus& bonus) { return bonus.Row->position_id() == place; })) {
      View()->RemoveBonus(place);
    }
  }
  for (const Bonus& bonus : Bonuses()) {
    View()->AddBonus(*bonus.Row, bonus.Position, PictureOf(*bonus.Row, Model()->IsleBonusResourceType()));
  }
}

void IsleBonusesViewMediator::HandleInformationChanged() {
  // Must come before SetupBonuses, which would otherwise work from the list of the earlier
  // information.
  _bonuses.reset();
  SetupBonuses();
}

void IsleBonusesViewMediator::HandleCollected(uint32_t positionId) {
  const auto fruit = View()->Find(positionId);
  if (const auto camera = Camera::Main(); fruit && camera) {
    // Read before ShowBonusCollected sets the bonus moving, so the flight begins where it hung.
    // Without a view or a camera there is no flight, but the view is still told.
    const Vector3 place = camera->ToScreen(fruit->GetObject().Position());
    WorldViewCalls::Get().FlyToPurse(Model()->IsleBonusResourceType(), {place.x, place.y});
  }
  View()->ShowBonusCollected(positionId);
}

void IsleBonusesViewMediator::HandleDiamondIsleFound() {
  // Makes the views first, as ShowArrival animates only those that exist.
  SetupBonuses();
  // The player sees it happen before a window tells of it.
  DelayedCall(View()->ShowArrival(), TellOfDiamondIsle).Link(*View());
}

void IsleBonusesViewMediator::HandleBonusClicked() {
  if (Model()->IsDisposed()) {
    return;
  }
  const auto& player = Model()->LoggedUser();
  // A licence already spent on this isle lets the player collect without being asked. With none
  // left he is offered one, and otherwise he has to confirm first.
  if (Model()->IsLicenceSpent()) {
    CollectAll();
  } else if (player->LicenseCount() == 0) {
    BuyLicenseDialogWindow::Show();
  } else {
    const auto args = Make<DialogWindowArgs>();
    args->Title = GetValue("LICENSE_POPUP/LICENSE_SPEND_TITLE");
    args->Description = StringExt::Replacer(GetValue("LICENSE_POPUP/LICENSE_SPEND_DESCRIPTION_" +
                                                     Resources_Name(Model()->IsleBonusResourceType())),
                                            {{"current_count", std::to_string(player->LicenseCount())},
                                             {"max_count", std::to_string(player->TreeLevel())}});
    args->Buttons = {{.Label = DialogWindow::YES_LABEL(),
                      .ColorOfButton = DialogButtonsConfig::GREEN,
                      .ButtonCallback = {this, &IsleBonusesViewMediator::CollectAll},
                      .GuideTargetId = "dialogs.spending_treasure_license.confirm"},
                     {.Label = DialogWindow::NO_LABEL()}};
    DialogWindow::Show(args);
  }
}

void IsleBonusesViewMediator::CollectAll() {
  const auto controller = Controller();
  // Checked again, because the dialog may be answered long after the press, when the isle is
  // already over.
  if (!controller || Model()->IsDisposed()) {
    return;
  }
  // Taken from the cached list and not from the views on show, in the order of the isle's
  // positions.
  std::vector<uint32_t> places;
  for (const Bonus& bonus : Bonuses()) {
    places.push_back(bonus.Row->position_id());
  }
  controller->CollectAllBonuses(places);
}

}  // namespace world
