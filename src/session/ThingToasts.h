#pragma once

#include "framework/ToastTheme.h"
#include "framework/UpperCall.h"

class ArtifactData;
class MedalDicWrapper;
namespace aprs {
class AprData;
}
template <class T>
class Ref;
namespace aprs {
class AprData;
}

/// Toasts with a thing beside the text, which only the folders above can draw.
struct ThingToasts {
  static ThingToasts& Get();

  UpperCall<void(ToastTheme, const std::string& text, const Ref<ArtifactData>&)> ShowItem{
      "ThingToasts::ShowItem"};
  UpperCall<void(ToastTheme, const std::string& text, const Ref<MedalDicWrapper>&)> ShowMedal{
      "ThingToasts::ShowMedal"};
  UpperCall<void(ToastTheme, const std::string& text, const Ref<aprs::AprData>&)> ShowLook{
      "ThingToasts::ShowLook"};
};
