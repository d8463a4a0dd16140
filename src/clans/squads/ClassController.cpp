/*
 * Asks the server for what a doll wears and for its skills and spells, writes the answers into the
 * model and then raises events for the view. Selecting a doll marks it as shown at once, while its
 * slots come later, so a slot answer is checked against the doll that is shown by then. Skills are
 * asked for again only while the doll is marked dirty, which a change of its items does.
 */
#include "clans/squads/ClassController.h"

#include "data/player/UserData.h"
#include "net/services/ColossusService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModSchool.pb.h"
#include "session/inventory/SlotChanges.h"
#include "session/season/WorldAxisController.h"

using protocol::colossus::ProtoGetDollsSkillsAns;
using protocol::main::ProtoStackableChangesAns;

ClassController::ClassController(Ref<ClassModel> model, Ref<ClassEvents> events,
                                 Ref<WorldAxisController> season)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<ColossusService>()),
      _season(std::move(season)) {}
ClassController::~ClassController() = default;

void ClassController::HandleRun() {
  // Changes told by the season take the same path as the answer to a slot request.
  Listen(Events()->WorldAxisEvents, &WorldAxisEvents::DollItemsChangedEvent,
         {this, &ClassController::HandleItemsChanged});
}

void ClassController::HandleLoggedInAgain() {
  // The server may not have heard of it, nor have told what the doll wears now.
  if (const uint64_t dollId = Model()->ShownDollId) {
    SelectDoll(dollId);
  }
}

void ClassController::SelectDoll(uint64_t dollId) {
  const auto model = Model();
  const auto* doll = model->FindDoll(dollId);
  if (!doll) {
    return;
  }
  // Set before the request, since HandleSlots drops an answer for a doll that isn't the shown one.
  model->ShownDollId = dollId;
  model->WorldAxisModel()->DressedDollId = dollId;
  AddRequestToken(_service->GetDollSlots(dollId, model->User()->UserId()))
      ->AddResultHandler({this, &ClassController::HandleSlots, dollId});
  _season->SelectDoll(doll->Dic);
  GetDollSpells(dollId);
}

// What it wears

void ClassController::HandleSlots(AnswerToken<ProtoStackableChangesAns>& token, uint64_t dollId) {
  if (dollId == Model()->ShownDollId) {
    // The answer replaces all that was worn, whereas a change told by an event is laid over what
    // is there.
    Model()->ClearArtifacts();
    HandleItemsChanged(dollId, token.Result());
  }
}

void ClassController::HandleItemsChanged(uint64_t dollId, const Shared<ProtoStackableChangesAns>& changes) {
  const auto model = Model();
  if (auto* doll = model->FindDoll(dollId)) {
    // Marked even if the doll isn't shown, so that its skills are fetched anew when they are next
    // wanted.
    doll->IsDirty = true;
  }
  if (dollId == model->ShownDollId) {
    for (const SlotChange& change : ChangesOf(changes, *changes->mutable_changes())) {
      model->SetArtifact(change.slotId, change.artifact);
    }
    Events()->SlotsChangedEvent();
  }
}

// What it can do

void ClassController::GetDollSkills(uint64_t dollId) {
  const auto* doll = Model()->FindDoll(dollId);
  if (!doll) {
    return;
  }
  // Skills that still hold are announced by the same event as a server's answer, so listeners need
  // no second path.
  if (!doll->IsDirty) {
    Events()->DollSkillsRequestedEvent(dollId);
    return;
  }
  AddRequestToken(_service->GetDollSkills(Model()->User()->UserId(), {dollId}))
      ->AddResultHandler({this, &ClassController::HandleSkills});
}

void ClassController::HandleSkills(AnswerToken<ProtoGetDollsSkillsAns>& token) {
  const auto& answer = *token.Result();
  // An empty answer gives id 0. The first record is read below only if the id belongs to a known
  // doll.
  const uint64_t dollId = answer.doll_skills().empty() ? 0 : answer.doll_skills(0).doll_id();
  if (auto* doll = Model()->FindDoll(dollId)) {
    Model()->SetSkills(*doll, answer.doll_skills(0).skills());
    Events()->DollSkillsRequestedEvent(dollId);
  }
}

void ClassController::GetDollSpells(uint64_t dollId) {
  if (Model()->SpellsOf(dollId)) {
    Events()->DollSpellsRequestedEvent(dollId);
    return;
  }
  AddRequestToken(_service->GetDollSpellsInfo(dollId))
      ->AddResultHandler({this, &ClassController::HandleSpells, dollId});
}

void ClassController::HandleSpells(AnswerToken<protocol::school::ProtoGetSchoolInfoAns>& token,
                                   uint64_t dollId) {
  // Stored even if another doll is shown by now; the view compares the ids itself.
  Model()->PopulateSpells(token.Result(), dollId);
  Events()->DollSpellsRequestedEvent(dollId);
}
