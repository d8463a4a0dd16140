#pragma once

#include "protocol/Consts.pb.h"
#include "ui/elements/IDiscountTarget.h"
#include "views/discounts/DiscountGroup.h"
#include "views/looks/AprView.h"

/// The badge of one look in its window: `model->DiscountHandler->Handle(_discountView)` shows or hides it.
class AprDiscountView final : public Component, public IDiscountTarget {
 public:
  const Ref<aprs::AprData>& AprData() const { return _aprData; }
  void SetAprData(Ref<aprs::AprData> data) { _aprData = std::move(data); }

  const std::vector<protocol::consts::DiscountTargets>& DiscountTargets() const override {
    return _discountTargets;
  }
  void Setup(const std::vector<Ref<IDiscountArgs>>& discounts) override;

 private:
  Authored<std::vector<protocol::consts::DiscountTargets>> _discountTargets{"_discountTargets"};
  Authored<DiscountGroup> _discountGroup{"_discountGroup"};
  Ref<aprs::AprData> _aprData;
};

/// A sticker with the percentage on the picture of one of the player's own looks.
class DetailAprDiscountView final : public Component, public IAprDiscountWidget {
 public:
  void SetData(const Ref<aprs::IAprDataDiscountProvider>& provider) override;

 private:
  Authored<GameAssetViewRawImage> _image{"_image"};
  Authored<Text> _saleWidgetText{"_saleWidgetText"};
};

/// Only a mark.
class ShortAprDiscountView final : public Component, public IAprDiscountWidget {
 public:
  void SetData(const Ref<aprs::IAprDataDiscountProvider>& provider) override;

 private:
  Authored<SceneObject> _view{"_view"};
};

/// For a picture whose sticker stands somewhere inside it.
class AprDiscountHolder final : public Component, public IAprDiscountWidget {
 public:
  void SetData(const Ref<aprs::IAprDataDiscountProvider>& provider) override {
    _discountView->SetData(provider);
  }

 private:
  Authored<DetailAprDiscountView> _discountView{"_discountView"};
};
