#pragma once

#include <string>
#include <vector>

#include "ui/windows/ClosableBaseWindow.h"

class OptionsOfferView;
class Text;
class UserData;

class OptionsOfferWindowArgs final : public BaseWindowArgs {
 public:
  /// Who buys.
  Ref<UserData> User;
  /// In the order in which they are shown.
  std::vector<uint32_t> OptionIds;
  std::string Title;
  std::string Description;
};

/// Offers these options of the bank. What is bought comes as a letter.
class OptionsOfferWindow final : public ClosableBaseWindow<OptionsOfferWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/SpecialOffers/OptionsOfferWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(OptionsOfferWindowArgs& args) override;

  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<OptionsOfferView> _offers{"_offers"};
};
