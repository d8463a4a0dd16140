#pragma once

#include "data/cost/Money.h"
#include "ui/states/ButtonWithCost.h"
#include "views/price/PriceItemRenderer.h"

/// A cost, a line for each currency: `_price->Init(game->Get<UserManager>()->Payer(), price)`. While it is
/// on, its marks follow the purse.
class Price : public Component, public IPriceView {
 public:
  void Init(const Ref<Payer>& by, const Money& price) override;
  bool IsOpen() const override;
  bool Accept() override;

  const Ref<Payer>& Source() const { return _source; }
  const Money& PriceValue() const { return _priceValue; }
  /// Of the amounts.
  void SetColor(const Color& color);

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 protected:
  /// What is shown, one line each.
  virtual std::vector<Money::Part> GetGameResources() const;

 private:
  void HandleSourceChanged();
  void ShowLines();
  void ShowMarks();

  Authored<SceneObject> _container{"_container"};
  Template<PriceItemRenderer> _priceItemTemplate{"_priceItemTemplate"};
  Authored<Color> _currentTextColor{"_currentTextColor", WHITE};
  Authored<bool> _truncatePrice{"_truncatePrice"};
  /// Looks of the container that tell whether all can be paid.
  Authored<std::string> _metLook{"_metLook"};
  Authored<std::string> _shortLook{"_shortLook"};

  Ref<Payer> _source;
  Money _priceValue;
  /// One for each line; further lines wait, hidden.
  std::vector<Money::Part> _shown;
  std::vector<Ref<PriceItemRenderer>> _lines;
};

/// Also tells of which of the five resources it costs nothing.
class PriceWithZeroResources final : public Price {
  std::vector<Money::Part> GetGameResources() const override;
};
