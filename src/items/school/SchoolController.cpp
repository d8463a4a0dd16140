/*
 * Keeps a school's spells in step with the server. Requests to learn, accelerate or cancel leave
 * the spells alone; their answers only publish events on the bus. The spells change when the whole
 * school is loaded or when the service sends news, which is first matched against the school's
 * owner. Spells finds a spell by id, while Order holds the ids to list, and both have to be
 * changed together.
 */
#include "items/school/SchoolController.h"

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicItemsExt.h"
#include "data/tables/DictExt.h"
#include "engine/scene/Templates.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/bus/SchoolScope.h"
#include "framework/Completed.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CraftErrors.h"
#include "net/services/SchoolService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModSchool.pb.h"
#include "session/requirements/RequirementsManager.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"
#include "views/info/SpellItem.h"

using namespace protocol::school;

namespace {

Ref<SchoolService> Teacher() { return ServiceFactory::GetService<SchoolService>(); }

// The spell may be null, since it is looked up after the answer and may have left the school by
// then. The owner's id tells subscribers whose school it was.
void Tell(BusEvent<SchoolScope::SchoolEventArgs>& event, const Ref<SchoolSpellData>& spell,
          const SchoolModel& model) {
  event.Publish([&](auto& args) {
    args.SchoolSpellData = spell;
    args.OwnerId = model.User()->UserId();
  });
}

/// A spell's card is larger than the place of a toast's picture.
constexpr float TOAST_SCALE = 0.6f;

void ShowToast(const SchoolSpellData& spell) {
  const auto text = StringExt::Replacer(
      GameLocalization::GetValue("SPELL_UPGRADED_TOAST"),
      {{"title", SpellDicExt::GetTitle(*spell.SpellDic)}, {"level", std::to_string(spell.Level())}});
  // Each toast gets a copy of the template, so scaling it leaves the template as it is.
  const auto view = CopyOf(Templates::Get().Find<SpellItem>("SpellView"), nullptr);
  view->Init(Make<SpellItemArgs>(spell.Id(), spell.Level(), spell.IconAssetId()));
  view->GetObject().SetLocalScale(TOAST_SCALE);
  IApp::Instance().ToastController().Show(ToastData::Create(ToastTheme::Spell, text, &view->GetObject()));
}

}  // namespace

void SchoolController::HandleRun() {
  Listen(Teacher(), &SchoolService::LearnSpellStarted, {this, &SchoolController::HandleStarted});
  Listen(Teacher(), &SchoolService::LearnSpellAccelerated, {this, &SchoolController::HandleLeftChanged});
  Listen(Teacher(), &SchoolService::LearnSpellCanceled, {this, &SchoolController::HandleCanceled});
  Listen(Teacher(), &SchoolService::LearnSpellFinished, {this, &SchoolController::HandleFinished});
}

// Uses find and not the index operator, which would add an empty entry for an unknown id.
Ref<SchoolSpellData> SchoolController::Spell(uint32_t spellId) const {
  const auto& spells = Model()->Spells;
  const auto found = spells.find(spellId);
  return found == spells.end() ? Ref<SchoolSpellData>() : found->second;
}

// The school

void SchoolController::GetSchoolInfo() {
  AddRequestToken(Teacher()->GetSchoolInfo(Model()->User()->UserId()))
      ->AddResultHandler({this, &SchoolController::HandleSchool});
}

void SchoolController::HandleSchool(AnswerToken<ProtoGetSchoolInfoAns>& token) {
  const auto model = Model();
  const auto& answer = token.Result();
  model->Modifiers.assign(answer->modifiers().begin(), answer->modifiers().end());
  // Both are rebuilt from the answer, so a spell that is no longer in it disappears.
  model->Spells.clear();
  model->Order.clear();
  for (const auto& info : answer->spells()) {
    // A spell missing from the tables is logged and left out, so it gets into neither Spells nor
    // Order.
    if (!DictExt::GetSpell(model->Dict(), info.i_spell_id())) {
      DictExt::LogGetWarning(info.i_spell_id(), "Spells");
      continue;
    }
    // With a repeated id the first one sets the place and the last one the data: 5, 7, 5 gives the
    // order 5, 7, and spell 5 holds the third entry.
    if (!model->Spells.contains(info.i_spell_id())) {
      model->Order.push_back(info.i_spell_id());
    }
    // The info is copied because the answer doesn't outlive the request, and HandleFinished later
    // writes the new level into this copy.
    model->Spells[info.i_spell_id()] = Make<SchoolSpellData>(std::make_shared<protocol::ShortSpellInfo>(info),
                                                             model->Dict(), model->LoggedUser());
  }
  Events()->SchoolLoadedEvent();
  // A listener of the event above may have disposed of this controller.
  if (!IsDisposed()) {
    CompleteInit();
  }
}

// Learning

void SchoolController::LearnSpell(uint32_t selectedSpell) {
  // Learn sets the flag before it first waits, so a second click during the request starts
  // nothing.
  if (!(Model()->RequestFlags & SchoolModel::LEARN_SPELL)) {
    Routine::Start(Learn(selectedSpell));
  }
}

Task<> SchoolController::Learn(uint32_t spellId) {
  // The coroutine holds a reference to its own controller, which could otherwise be destroyed
  // while the request is under way.
  const Ref<SchoolController> alive(this);
  const auto model = Model();
  model->RequestFlags |= SchoolModel::LEARN_SPELL;
  const auto request =
      Game::Instance()->Get<UserManager>()->Payer()->Await(Teacher()->StartLearnSpell(spellId));
  const bool isAnswered = co_await Completed(request);
  // Cleared before the checks below, so a failed request doesn't block learning for good. The
  // model is a local reference, so this works for a disposed controller too.
  model->RequestFlags &= ~SchoolModel::LEARN_SPELL;
  if (!isAnswered || IsDisposed()) {
    co_return;
  }
  // Meanwhile it may have gone, or reached its last level.
  const auto spell = Spell(spellId);
  // At the last level, or if the spell is gone, there is no next level and the error handlers get
  // an empty requirement.
  const auto next = spell ? spell->SpellNextLevelDic : nullptr;
  const auto requirement =
      next ? Game::Instance()->Get<RequirementsManager>()->GetRequirementDic(next->requirement_id())
           : Row<protocol::dic::RequirementDic>();
  // The event goes out only if no handler in the chain has taken the error code.
  if (!ExpectedErrorsHandler::HandleErrorChain(
          request->Result()->error_code(), ExpectedRequirementsErrors(model->User(), requirement),
          ExpectedBillingErrors(), ExpectedSchoolErrors(model->User(), requirement))) {
    Tell(EventBus::Instance().SchoolScope->StartLearnEvent, spell, *model);
  }
}

// True means that the request was sent, not that it succeeded: payment and server errors come
// later, in HandleAccelerated.
bool SchoolController::TryAccelerateSpell(uint32_t spellId) {
  const auto spell = Spell(spellId);
  if (!spell || !spell->IsLearning()) {
    return false;
  }
  const auto payer = Game::Instance()->Get<UserManager>()->Payer();
  AddRequestToken(payer->Await(Teacher()->AccelerateLearnSpell(spellId, Model()->User()->UserId())))
      ->AddResultHandler({this, &SchoolController::HandleAccelerated, spellId});
  return true;
}

void SchoolController::HandleAccelerated(AnswerToken<ProtoAccelerateLearnSpellAns>& token, uint32_t spellId) {
  if (!ExpectedErrorsHandler::HandleErrorChain(token.Result()->error_code(), ExpectedBillingErrors())) {
    Tell(EventBus::Instance().SchoolScope->AccelerateLearnEvent, Spell(spellId), *Model());
  }
}

void SchoolController::CancelSpell(uint32_t selectedSpell) {
  // The dialog may have stayed open until the spell was learnt, so its state is checked again
  // here.
  if (const auto spell = Spell(selectedSpell); !spell || !spell->IsLearning()) {
    return;
  }
  AddRequestToken(Teacher()->CancelLearnSpell(selectedSpell))
      ->AddResultHandler({this, &SchoolController::HandleCancelAnswered, selectedSpell});
}

void SchoolController::HandleCancelAnswered(AnswerToken<protocol::ProtoEmptyAns>&, uint32_t spellId) {
  Tell(EventBus::Instance().SchoolScope->CancelLearnEvent, Spell(spellId), *Model());
}

// Works on a copy, so the spell's price stays as it is. Fractions are cut after the
// multiplication: a price of 25 with a coefficient of 0.5 gives 12.5, and the player sees 12.
protocol::ResourceSet SchoolController::GetCancelImproveMonetBack(const SchoolSpellData& spell) const {
  protocol::ResourceSet back = spell.LearnPrice();
  ResourceSetExt::Multiply(back, Model()->LearnCancelRecoilCoeff());
  ResourceSetExt::Floor(back);
  return back;
}

// What the server tells

bool SchoolController::SetLeft(uint64_t ownerId, uint32_t spellId, uint64_t milliseconds) {
  // The service's news may concern another player's school. A foreign owner or an unknown spell
  // gives false, and the callers then raise no event.
  const auto spell = ownerId == Model()->User()->UserId() ? Spell(spellId) : Ref<SchoolSpellData>();
  if (spell) {
    // 32 bits hold up to 4294967295 milliseconds, about 49.7 days.
    spell->SetBackTime(static_cast<uint32_t>(milliseconds));
  }
  return static_cast<bool>(spell);
}

void SchoolController::TellState(uint32_t spellId) {
  // A copy of the reference, so the second event can still be raised if a listener of the first
  // one lets the controller go.
  const auto events = Events();
  events->SpellStateChanged(spellId);
  events->SpellUpdated(spellId);
}

// The time is set before any event, so listeners already read the new state. The special event
// comes first, then the two general ones.
void SchoolController::HandleStarted(const Shared<ProtoLearnSpellStartedEvt>& news) {
  if (SetLeft(news->user_id(), news->spell_id(), news->backtimer())) {
    Events()->LearnSpellStarted(news->spell_id());
    TellState(news->spell_id());
  }
}

void SchoolController::HandleLeftChanged(const Shared<ProtoLearnSpellAcceleratedEvt>& news) {
  if (SetLeft(news->user_id(), news->spell_id(), news->backtimer())) {
    Events()->LearnSpellAccelerated(news->spell_id());
    TellState(news->spell_id());
  }
}

void SchoolController::HandleCanceled(const Shared<ProtoLearnSpellCanceledEvt>& news) {
  // No time left stands for not being learnt; the level stays the same.
  if (SetLeft(news->user_id(), news->spell_id(), 0)) {
    Events()->LearnSpellCanceled(news->spell_id());
    TellState(news->spell_id());
  }
}

// Moves a spell to its next level on the client, without loading the school again. News about
// another owner, an unknown spell or a spell without a next level is ignored.
void SchoolController::HandleFinished(const Shared<ProtoLearnSpellFinishedEvt>& news) {
  const auto model = Model();
  const auto old = news->user_id() == model->User()->UserId() ? Spell(news->spell_id()) : nullptr;
  const auto next = old ? old->SpellNextLevelDic : nullptr;
  if (!next) {
    return;
  }
  if (!DictExt::GetSpell(model->Dict(), next->spell_id())) {
    DictExt::LogGetWarning(next->spell_id(), "Spells");
    return;
  }
  // Taken before the record is changed, because the old spell data shares that record.
  const uint32_t oldId = old->Id();
  const auto record = old->ShortSpellInfo();
  record->set_i_spell_id(next->spell_id());
  record->set_i_level(next->level());
  record->set_i_learn_backtimer(0);
  // Made anew, since the table rows for this level and the next one depend on the id and level
  // just written.
  const auto learnt = Make<SchoolSpellData>(record, model->Dict(), model->LoggedUser());
  // The spell stays reachable under both ids. If 101 becomes 102, Spells[101] and Spells[102] hold
  // the same data, so a view that still knows 101 finds the new level. In Order 102 takes the
  // place of 101, and the list shows the spell once.
  model->Spells[news->spell_id()] = learnt;
  model->Spells[learnt->Id()] = learnt;
  std::ranges::replace(model->Order, oldId, learnt->Id());
  // Sent with the id from the news, because views still know the card by it.
  Events()->SpellUpdated(news->spell_id());
  if (model->IsOwn()) {
    ShowToast(*learnt);
  }
}
