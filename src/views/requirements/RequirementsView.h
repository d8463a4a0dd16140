#pragma once

#include "data/info/InformationProvider.h"
#include "framework/IAsyncLoadableContent.h"
#include "views/info/InformationRowsView.h"

/// Shows what an action asks of a player, or any other rows:
/// `_requirements->SetData(Make<RequirementsInfoProvider>(user, user, requirement.restrictions()))`.
class RequirementsView final : public InformationRowsView, public IAsyncLoadableContent {
 public:
  const Ref<AbstractInformationProvider>& Data() const { return _data; }
  /// The same provider again changes nothing.
  void SetData(const Ref<AbstractInformationProvider>& data);

  /// A frame after the first rows, when they have their places.
  bool IsReady() const override { return _isReady; }

  void OnDisable() override;

 private:
  void AwaitPlaces();
  Task<> BeReadyLater();

  Authored<Color> _titleColor{"_titleColor", Color{181 / 255.f, 128 / 255.f, 77 / 255.f, 1}};
  Authored<Color> _textColor{"_textColor", WHITE};
  Authored<Align> _containerContentAlign{"_containerContentAlign", Align::CENTER};
  Authored<TextAlign> _contentHorizontalTextAlignment{"_contentHorizontalTextAlignment", TextAlign::CENTER};
  Authored<VerticalAlign> _contentVerticalTextAlignment{"_contentVerticalTextAlignment", VerticalAlign::TOP};
  Ref<AbstractInformationProvider> _data;
  Ref<Routine> _delayedCallRoutine;
  bool _isReady = false;
};
