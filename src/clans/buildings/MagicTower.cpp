/*
 * Keeps the spells of the clan's magic tower and carries out what a player does with them:
 * learning, speeding up, cancelling and using. GetMagicTowerInfo fills the model; the other
 * requests look their spell up there and send nothing for an unknown one. Answers are mainly
 * checked for errors, while changed times mostly arrive as news from the service, which HandleRun
 * listens to, and reach the windows through SpellUpdated. Paid requests go through the clan's
 * payer and aren't sent while it is still paying.
 */
#include "clans/buildings/MagicTower.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/bus/ClansScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ClanErrors.h"
#include "net/services/MagicTowerService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModMagicTower.pb.h"
#include "protocol/ModSchool.pb.h"
#include "session/clans/ClansModel.h"
#include "session/isles/BaseBuildingData.h"
#include "session/managers/ClansManager.h"
#include "session/managers/DiscountsManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/DialogWindow.h"

using ExpectedErrorsHandler::HandleErrorChain;
using GameLocalization::GetValue;
using protocol::ResourceSet;
using protocol::magicTower::ProtoAccelerateLearnSpellAns;
using protocol::magicTower::ProtoLearnSpellAcceleratedEvt;
using protocol::magicTower::ProtoLearnSpellCanceledEvt;
using protocol::magicTower::ProtoLearnSpellFinishedEvt;
using protocol::magicTower::ProtoLearnSpellStartedEvt;
using protocol::magicTower::ProtoSpellActionExpiredEvt;
using protocol::magicTower::ProtoSpellUsedEvt;
using protocol::magicTower::ProtoStartLearnSpellAns;
using protocol::school::ProtoGetSchoolInfoAns;

namespace {

Ref<ClansModel> Clans() { return Game::Instance()->Get<ClansManager>()->Model(); }

// The price is copied into the event, because callers pass a temporary that is gone after the
// call.
void Tell(BusEvent<ClansScope::ClanSpellEventArgs>& event, const Ref<ClanSchoolSpellData>& spell,
          const ResourceSet& price) {
  event.Publish([&](auto& args) {
    args.SpellData = spell;
    args.Price = std::make_shared<ResourceSet>(price);
  });
}

}  // namespace

// A spell

double ClanSchoolSpellData::PriceCoef() const {
  return DictExt::GetDoubleParameter(Dictionaries(), "clan_spells_learn_price_coef");
}

ResourceSet ClanSchoolSpellData::LearnPrice() const {
  ResourceSet price;
  // Without a next level there is nothing to learn, and the price stays empty.
  if (SpellNextLevelDic) {
    // A level that is being learnt was begun on these terms. The record has none if it was begun just now.
    const double begun = Level() != 0 && IsLearning() ? ShortSpellInfo()->i_learn_price_coeff() : 0;
    price = SpellNextLevelDic->learn_price();
    // Here 0 means that no coefficient was recorded, and the present one is taken. That also holds
    // for a spell at level 0, even while it is being learnt. A price of 15 with a coefficient of
    // 0.5 makes 7.5, which Floor turns into 7.
    ResourceSetExt::Multiply(price, begun != 0 ? begun : PriceCoef());
    ResourceSetExt::Floor(price);
  }
  return price;
}

// What the tower knows

MagicTowerModel::MagicTowerModel(Ref<UserData> user, Ref<world::ClanIsle> clanIsle)
    : AbstractModel(std::move(user)), _clanIsle(std::move(clanIsle)) {}
MagicTowerModel::~MagicTowerModel() = default;

void MagicTowerModel::Dispose() {
  Spells.clear();
  DiscountHandler = nullptr;
  AbstractModel::Dispose();
}

const Dicts& MagicTowerModel::Dict() const { return Clans()->Dict(); }

double MagicTowerModel::LearnCancelRecoilCoeff() const {
  return DictExt::GetDoubleParameter(Dict(), "learn_cancel_recoil");
}

ResourceSet MagicTowerModel::GetCancelImproveMoneyBack(const SchoolSpellData& spell) const {
  // Works on a copy, which is multiplied and then rounded down: a price of 7 and a coefficient of
  // 0.5 make 3.5, so 3 come back.
  ResourceSet back = spell.LearnPrice();
  return ResourceSetExt::Floor(ResourceSetExt::Multiply(back, LearnCancelRecoilCoeff()));
}

void MagicTowerModel::PopulateSpells(const ProtoGetSchoolInfoAns& answer) {
  // Each answer makes new spell objects. Whoever still holds an older one has a spell the model no
  // longer knows, and should look it up again by its id.
  Spells.clear();
  const Ref<TreasuryData> treasury = Clans()->Treasury();
  for (const auto& info : answer.spells()) {
    // A spell missing from the dictionary is skipped with a warning, and of a repeated id the
    // first entry stays. Ids 4, 9, 4 with 9 unknown leave a single spell, 4.
    if (!DictExt::GetSpell(Dict(), info.i_spell_id())) {
      Debug::LogWarning("There is no spell {0} for the magic tower", info.i_spell_id());
    } else if (!Spell(info.i_spell_id())) {
      // The entry is copied, so the spell doesn't depend on the answer's lifetime.
      Spells.push_back(Make<ClanSchoolSpellData>(std::make_shared<protocol::ShortSpellInfo>(info), Dict(),
                                                 Ref<IBalanceSource>(treasury)));
    }
  }
}

Ref<ClanSchoolSpellData> MagicTowerModel::Spell(uint32_t spellId) const {
  const auto found = std::ranges::find(Spells, spellId, [](const auto& spell) { return spell->Id(); });
  return found == Spells.end() ? Ref<ClanSchoolSpellData>() : *found;
}

// What one does there

MagicTowerController::MagicTowerController(Ref<MagicTowerModel> model, Ref<MagicTowerEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<MagicTowerService>()) {}
MagicTowerController::~MagicTowerController() = default;

void MagicTowerController::HandleRun() {
  using Self = MagicTowerController;
  // News may come before the spells are known. The handlers then find no spell and drop it, and
  // the next tower info fills the model.
  Listen(_service, &MagicTowerService::LearnSpellStartedEvent, {this, &Self::HandleStarted});
  Listen(_service, &MagicTowerService::LearnSpellAcceleratedEvent, {this, &Self::HandleAccelerated});
  Listen(_service, &MagicTowerService::LearnSpellCanceledEvent, {this, &Self::HandleCanceled});
  Listen(_service, &MagicTowerService::LearnSpellFinishedEvent, {this, &Self::HandleFinished});
  Listen(_service, &MagicTowerService::SpellUsedEvent, {this, &Self::HandleUsed});
  Listen(_service, &MagicTowerService::SpellActionExpiredEvent, {this, &Self::HandleExpired});
}

void MagicTowerController::GetMagicTowerInfo() {
  AddRequestToken(_service->GetMagicTowerInfo(Model()->ClanIsle()->Id()))
      ->AddResultHandler({this, &MagicTowerController::HandleInfo});
}

void MagicTowerController::HandleInfo(InfoToken& token) {
  // The spells must be in place before the event, since its listeners may read them. A listener
  // may also dispose this controller, hence the test before CompleteInit.
  Model()->PopulateSpells(*token.Result());
  Events()->TowerInfoRequestedEvent();
  if (!IsDisposed()) {
    CompleteInit();
  }
}

bool MagicTowerController::CanPay(const ResourceSet& price) const {
  const auto clans = Clans();
  const auto& treasury = clans->Treasury();
  // The payer is asked first, so while it is busy the check isn't run at all. A missing treasury,
  // or one without money, counts as an empty set of resources.
  return !clans->Payer()->IsPaying() &&
         ExpectedClanBillingErrors::Check(treasury && treasury->Money() ? *treasury->Money() : ResourceSet(),
                                          price);
}

void MagicTowerController::StartLearnSpell(uint32_t spellId) {
  const auto spell = Model()->Spell(spellId);
  if (!spell) {
    return;
  }
  const auto tower = Model()->ClanIsle()->Model()->GetBuilding(protocol::consts::BUILDING_MAGIC_TOWER);
  // A spell may rise as far as the tower's own level: with a tower of level 3, a spell at 2 can be
  // learnt and one at 3 only brings the notice. If no tower is found, this limit isn't applied.
  if (tower && spell->Level() >= tower->Level()) {
    IApp::Instance().ToastController().Show(ToastTheme::Info,
                                            GetValue("CLANS/ERRORS/CLAN_SPELL_LEVEL_RESTRICTION"));
  } else if (CanPay(spell->LearnPrice())) {
    // The spell travels with the handler, so the event can still name it if the model has been
    // filled anew before the answer comes.
    AddRequestToken(Clans()->Payer()->Await(_service->StartLearnSpell(spellId)))
        ->AddResultHandler({this, &MagicTowerController::HandleLearnAnswer, spell});
  }
}

void MagicTowerController::HandleLearnAnswer(AnswerToken<ProtoStartLearnSpellAns>& token,
                                             const Ref<ClanSchoolSpellData>& spell) {
  // HandleErrorChain gives true when it has dealt with an error, so what follows runs only for a
  // request that went through.
  if (!HandleErrorChain(token.Result()->error_code(), ExpectedMagicTowerErrors(),
                        ExpectedClanBillingErrors())) {
    Tell(EventBus::Instance().ClansScope->StartLearnSpellEvent, spell, spell->LearnPrice());
    // The news come behind: a second press would ask again.
    if (!IsDisposed() && token.Result()->backtimer()) {
      // Goes by the id and not by the object at hand, which the model may have replaced in the
      // meantime. An answer without a time leaves this to HandleStarted.
      SetLeft(spell->Id(), token.Result()->backtimer());
    }
  }
}

Ref<ClanSchoolSpellData> MagicTowerController::LearningSpell(uint32_t spellId) const {
  // The question may outlast the window that has asked it.
  const auto spell = IsDisposed() ? Ref<ClanSchoolSpellData>() : Model()->Spell(spellId);
  // A spell that isn't being learnt counts as none, so speeding up or cancelling does nothing once
  // the level is done.
  return spell && spell->IsLearning() ? spell : Ref<ClanSchoolSpellData>();
}

void MagicTowerController::AccelerateLearnSpell(uint32_t spellId) {
  const auto spell = LearningSpell(spellId);
  const auto payer = Clans()->Payer();
  // The spell is tested first: after disposal it is none, and the model isn't touched. The price
  // isn't checked here, so a lack of means shows only in the answer's error code.
  if (spell && !payer->IsPaying()) {
    AddRequestToken(payer->Await(_service->AccelerateLearnSpell(spellId, Model()->ClanIsle()->Id())))
        ->AddResultHandler({this, &MagicTowerController::HandleAccelerateAnswer});
  }
}

void MagicTowerController::HandleAccelerateAnswer(AnswerToken<ProtoAccelerateLearnSpellAns>& token) {
  // Success needs no step here, because the shorter time arrives with the news for
  // HandleAccelerated.
  HandleErrorChain(token.Result()->error_code(), ExpectedClanBillingErrors());
}

void MagicTowerController::CancelLearnSpell(uint32_t spellId) {
  if (LearningSpell(spellId)) {
    // Nobody handles this answer; the spell changes when HandleCanceled gets the news.
    AddRequestToken(_service->CancelLearnSpell(spellId));
  }
}

void MagicTowerController::UseSpell(uint32_t spellId) {
  const auto spell = Model()->Spell(spellId);
  // The rank is tested before the spell, so anybody but the clan's head gets the dialog, whatever
  // the state of the spell.
  if (!Model()->User()->IsClanHead()) {
    DialogWindow::Show(GetValue("GET_BONUS_ERRORS/USER_BANNED/TITLE"),
                       GetValue("CLANS/ERRORS/ACTION_ONLY_FOR_LEADER"));
  } else if (spell && CanPay(spell->PriceOfUse())) {
    AddRequestToken(Clans()->Payer()->Await(_service->UseSpell(spellId)))
        ->AddResultHandler({this, &MagicTowerController::HandleUseAnswer, spell});
  }
}

void MagicTowerController::HandleUseAnswer(AnswerToken<protocol::ProtoDefaultAns>& token,
                                           const Ref<ClanSchoolSpellData>& spell) {
  if (!HandleErrorChain(token.Result()->error_code(), ExpectedClanBillingErrors())) {
    // Only tells that the spell was used. How long it acts is set by HandleUsed.
    Tell(EventBus::Instance().ClansScope->UseSpellEvent, spell, spell->PriceOfUse());
  }
}

// What the server tells

void MagicTowerController::SetLeft(uint32_t spellId, uint64_t milliseconds) {
  // An id the model doesn't know changes nothing and raises no event. The time is handed on in 32
  // bits, which hold 4294967295 milliseconds, a little over 49 days.
  if (const auto spell = Model()->Spell(spellId)) {
    spell->SetBackTime(static_cast<uint32_t>(milliseconds));
    Events()->SpellUpdated(spellId);
  }
}

// A spell has two separate times: this one for its effect, and the one in SetLeft for learning its
// next level.
void MagicTowerController::SetActionLeft(uint32_t spellId, uint64_t milliseconds) {
  if (const auto spell = Model()->Spell(spellId)) {
    spell->SetActionBacktime(static_cast<uint32_t>(milliseconds));
    Events()->SpellUpdated(spellId);
  }
}

void MagicTowerController::HandleStarted(const Shared<ProtoLearnSpellStartedEvt>& news) {
  SetLeft(news->spell_id(), news->back_timer());
}
void MagicTowerController::HandleAccelerated(const Shared<ProtoLearnSpellAcceleratedEvt>& news) {
  SetLeft(news->spell_id(), news->remain_time());
}
void MagicTowerController::HandleCanceled(const Shared<ProtoLearnSpellCanceledEvt>& news) {
  // No time left ends the learning.
  SetLeft(news->spell_id(), 0);
}
void MagicTowerController::HandleUsed(const Shared<ProtoSpellUsedEvt>& news) {
  SetActionLeft(news->spell_id(), news->action_backtimer());
}
void MagicTowerController::HandleExpired(const Shared<ProtoSpellActionExpiredEvt>& news) {
  SetActionLeft(news->spell_id(), 0);
}

void MagicTowerController::HandleFinished(const Shared<ProtoLearnSpellFinishedEvt>& news) {
  const uint32_t spellId = news->spell_id();
  if (const auto spell = Model()->Spell(spellId)) {
    // SpellUpdated isn't raised yet, because the spell still has its old level. HandleLearnt
    // raises it once the new info has been read.
    spell->SetBackTime(0);
    // What the next level is, the server tells.
    AddRequestToken(_service->GetMagicTowerInfo(Model()->ClanIsle()->Id()))
        ->AddResultHandler({this, &MagicTowerController::HandleLearnt, spellId});
  }
}

void MagicTowerController::HandleLearnt(InfoToken& token, uint32_t spellId) {
  // Replaces the spell objects first, so that listeners of SpellUpdated find the new level under
  // the same id. It also raises an event that may dispose this controller, so Events is used only
  // after the test.
  HandleInfo(token);
  if (!IsDisposed()) {
    Events()->SpellUpdated(spellId);
  }
}
