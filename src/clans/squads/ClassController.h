/*
 * Declares the link between the class model and the server. The public calls start a selection or
 * a request for skills; the private handlers take in answers and item changes, update the model
 * and report through the events.
 */
#pragma once

#include "clans/squads/ClassModel.h"
#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"

class ColossusService;
class WorldAxisController;
namespace protocol::colossus {
class ProtoGetDollsSkillsAns;
}

class ClassController final : public AbstractController<ClassModel, ClassEvents> {
 public:
  ClassController(Ref<ClassModel> model, Ref<ClassEvents> events, Ref<WorldAxisController> season);
  ~ClassController() override;

  /// The player looks at this doll, and fights as it from now on.
  void SelectDoll(uint64_t dollId);
  // Asks the server only if the doll is dirty; otherwise the skills event is raised before this
  // returns. An unknown doll is ignored.
  void GetDollSkills(uint64_t dollId);

 private:
  void HandleRun() override;
  void HandleLoggedInAgain() override;

  void GetDollSpells(uint64_t dollId);
  void HandleSlots(AnswerToken<protocol::main::ProtoStackableChangesAns>& token, uint64_t dollId);
  void HandleItemsChanged(uint64_t dollId, const Shared<protocol::main::ProtoStackableChangesAns>& changes);
  void HandleSkills(AnswerToken<protocol::colossus::ProtoGetDollsSkillsAns>& token);
  void HandleSpells(AnswerToken<protocol::school::ProtoGetSchoolInfoAns>& token, uint64_t dollId);

  const Ref<ColossusService> _service;
  const Ref<WorldAxisController> _season;
};
