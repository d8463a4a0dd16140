/*
 * Declares the form in which a player changes his cult, look, name and what others may see. The
 * view handles only what concerns its own display: the cult's texts, the name's status and whether
 * the hiding controls are seen. It hands out its lists, buttons, input and check boxes, so that
 * whoever shows it can listen to them and carry out the changes.
 */
#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "player/registration/CultList.h"
#include "player/registration/RegistrationParts.h"
#include "ui/assets/GameAssetView.h"
#include "ui/inputs/PatternTextInput.h"
#include "ui/states/ButtonWithCost.h"

/// Who the player is, to be changed: cult and look, name, and what others may see of him.
class CultGenderNickSettingsView final : public Component {
 public:
  GameAssetViewRawImage& Avatar() const { return *_avatar; }
  // Choosing a cult does not by itself refresh the texts here; `ShowCult` has to be called with
  // the new one.
  CultSectorList& Cults() const { return *_cultsOwner; }
  GenderSelector& Genders() const { return *_gendersOwner; }
  ButtonWithCost& ChangeCultGenderButton() const { return *_changeCultGenderButton; }
  ButtonWithCost& ChangeNickButton() const { return *_changeNickButton; }
  Button& GenerateNickButton() const { return *_generateNickButton; }
  // The view listens to this input's status as well, to keep the message beside it up to date.
  PatternTextInput& NickInputField() const { return *_nickInputField; }
  // The view neither fills nor saves the two check boxes; their values are left to its user.
  Toggle& HideMedalsCheckBox() const { return *_hideMedalsCheckBox; }
  Toggle& HideAprsCheckBox() const { return *_hideAprsCheckBox; }

  /// Its name, sign and description.
  void ShowCult(const protocol::dic::CultDic& cult);
  /// Only some players have something to hide.
  void SetMayHide(bool mayHide) { _hideContentControls->SetActive(mayHide); }

  // Starts listening to the name's status, so the message works without help from outside.
  void Awake() override;

 private:
  void HandleNickStatus(bool isValid);

  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  Authored<CultSectorList> _cultsOwner{"_cultsOwner"};
  Authored<GenderSelector> _gendersOwner{"_gendersOwner"};
  /// Behind the mage, and beside the cult's name.
  AuthoredList<GameRawImage> _cultSigns{"_cultSigns"};
  Authored<Text> _cultTitle{"_cultTitle"};
  Authored<Text> _cultDescriptionField{"_cultDescriptionField"};
  Authored<ButtonWithCost> _changeCultGenderButton{"_changeCultGenderButton"};
  Authored<ButtonWithCost> _changeNickButton{"_changeNickButton"};
  Authored<Button> _generateNickButton{"_generateNickButton"};
  Authored<PatternTextInput> _nickInputField{"_nickInputField"};
  // Empty while the name fits the pattern.
  Authored<Text> _nickInputStatusField{"_nickInputStatusField"};
  Authored<Toggle> _hideMedalsCheckBox{"_hideMedalsCheckBox"};
  Authored<Toggle> _hideAprsCheckBox{"_hideAprsCheckBox"};
  // Switched as a whole by `SetMayHide`, which leaves the values of the check boxes alone.
  Authored<SceneObject> _hideContentControls{"_hideContentControls"};
};
