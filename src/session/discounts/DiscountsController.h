#pragma once

#include "framework/AbstractController.h"
#include "session/discounts/DiscountsModel.h"

class ServicesService;

/// Asks for the discounts at the start, with each new static data, and whenever somebody wants to see them.
class DiscountsController final : public AbstractController<DiscountsModel, DiscountsEvents> {
 public:
  using AbstractController::AbstractController;

  void GetDiscounts();

 private:
  void HandleRun() override;
  void RequestFirstData() override { GetDiscounts(); }
  void HandleDictChanged();
  void HandleDiscounts(AnswerToken<protocol::services::ProtoGetDiscountsAns>& token);
};
