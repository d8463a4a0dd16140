#pragma once

#include "data/tables/DictModel.h"
#include "engine/Task.h"
#include "framework/AbstractController.h"

class IFileContent;

/// Brings the static data from the content server, and follows the server to newer ones. While a file is on
/// its way the old tables stay. A file that can't be had or read is tried again, after growing pauses.
class DictController final : public AbstractController<DictModel, DictEvents> {
 public:
  using AbstractController::AbstractController;

 private:
  void HandleRun() override;
  void HandleStop() override;

  Task<> Begin();
  void LoadDict();
  void HandleContent(const IFileContent& content);
  Task<> ProcessDictionaries(std::shared_ptr<const std::string> bytes, std::string encoding);
  void FinishLoad(bool isReady);
  Task<> LoadLater();
  void PruneOldDictionaries();

  Ref<Routine> _routine;
  int _failures = 0;
};
