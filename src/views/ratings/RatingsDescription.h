#pragma once

#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"

/// What a rating counts, and when.
class RatingsDescription final : public Component {
 public:
  /// Below a word that says what all of them are.
  void SetTitle(const std::string& title) {
    _title->SetText(GameLocalization::GetValue("RATINGS/DESCRIPTION/TITLE") + "<br>" + title);
  }
  void SetDescription(const std::string& text) { _description->SetText(text); }
  /// Of the chosen period.
  void SetDescription2(const std::string& text) { _description2->SetText(text); }

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Text> _description2{"_description2"};
};
