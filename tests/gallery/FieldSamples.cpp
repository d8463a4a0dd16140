/*
 * Sets up a six by six field of stones and brings it to one chosen moment just before the gallery
 * takes its picture. Start fills the field and schedules ShowMoment so that the moment has run for
 * _passed seconds when the picture comes. A fall is timed differently, because there the filling
 * itself is what is to be seen.
 */
#include "combat/core/GameOverData.h"
#include "combat/field/GameFieldComponent.h"
#include "combat/field/StoneDestroyVFX.h"
#include "data/player/UserSettings.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Input.h"
#include "protocol/ModCombat.pb.h"

// The field of a fight at the moments in which it is seen.
namespace samples {

enum class FieldMoment : uint8_t { REST, FALL, BURST, DRAG, HINT, DARK, LOST };

class FieldSample final : public Component {
 public:
  void Start() override {
    _field->InitField({}, Make<TutorialUserSettings>(), 0.15f);
    if (_moment == FieldMoment::FALL) {
      // Filling starts at 0.85 - 0.35 = 0.5 seconds. That leaves 0.35 seconds until the picture,
      // less than the 0.4 given to ShowAddStones.
      DelayedCall(PICTURE - 0.35f, [this] { Fill(); }).Link(*this);
      return;
    }
    Fill();
    // With the default of 0.15 the moment begins 0.7 seconds after the start. A _passed above 0.85
    // would make the delay negative.
    DelayedCall(PICTURE - _passed, [this] { ShowMoment(); }).Link(*this);
  }

 private:
  /// When the gallery takes it.
  static constexpr float PICTURE = 0.85f;

  void Fill() {
    using namespace protocol::combat;
    // Listed row by row, six to a row, so index i stands at column i % 6 and row i / 6. The three
    // skulls at 13, 14 and 15 land on columns 1 to 3 of row 2, which are the stones that BURST and
    // HINT address; moving them here means changing those coordinates too.
    static constexpr StonesTypes STONES[] = {
        RED,    GREEN, CROSS, RED,   THEME,  YELLOW, CROSS, YELLOW, THEME,  GREEN,  YELLOW, THEME,
        GREEN,  SKULL, SKULL, SKULL, YELLOW, CROSS,  THEME, CROSS,  YELLOW, THEME,  RED,    YELLOW,
        YELLOW, GREEN, RED,   CROSS, THEME,  GREEN,  RED,   THEME,  GREEN,  YELLOW, CROSS,  RED};
    GameFieldComponent::Cells cells;
    for (int i = 0; i < 36; ++i) {
      auto& cell = *cells.Add();
      cell.mutable_coordinate()->set_x(i % 6);
      cell.mutable_coordinate()->set_y(i / 6);
      cell.set_stone_id(STONES[i]);
    }
    _field->ShowAddStones(cells, 0.4f);
  }
  Ref<StoneComponent> Stone(int column, int row) { return _field->TryGetStoneComponentByCoords(column, row); }
  void ShowMoment() {
    switch (_moment) {
      case FieldMoment::BURST:
        // The effect is optional twice over: the scene may leave out _power, and TryGetVFX may
        // return nothing. The stones are destroyed in either case.
        if (const auto effect = _power ? _power->TryGetVFX({Stone(1, 2), Stone(2, 2)}, true) : nullptr) {
          effect->Show();
          effect->Play(true);
        }
        Routine::Start(_field->ShowDestroyStones({Stone(1, 2), Stone(2, 2), Stone(3, 2)}, 0.3f, 0.3f));
        break;
      case FieldMoment::DRAG: {
        _field->SetIsInteractive(true);
        // Offsets are added to the stone's position in the scene before the camera turns the sum
        // into a screen point.
        const auto at = [&](float x, float y) {
          return Vector2(Camera::Main()->ToScreen(Stone(2, 3)->GetObject().Position() + Vector3{x, y}));
        };
        Input::Get().Press(at(0, 0));
        // The target is worked out now and captured by value, so the delayed call needs neither
        // the stone nor this sample. With the default timing the press comes at 0.7 seconds and
        // the move at 0.75, still ahead of the picture.
        DelayedCall(0.05f, [to = at(50, 8)] { Input::Get().Move(to); });
        break;
      }
      case FieldMoment::HINT:
        for (const auto& stone : {Stone(1, 2), Stone(2, 2), Stone(3, 2)}) {
          _field->Glow(*stone, false);
        }
        _field->Glow(*Stone(3, 3), true);
        _field->ShowTurnHint(*Stone(3, 2), *Stone(3, 3));
        break;
      case FieldMoment::DARK:
        _field->SetFieldBlackoutVisible(true);
        break;
      case FieldMoment::LOST:
        _field->ShowEndAnimation({});
        break;
      // REST needs nothing beyond the filled field, and FALL never gets here because Start returns
      // early for it.
      default:
        break;
    }
  }

  Authored<GameFieldComponent> _field{"_field"};
  Authored<StoneDestroyVFX> _power{"_power", Field::MAY_MISS};
  Authored<FieldMoment> _moment{"_moment", FieldMoment::REST};
  /// How long ago it began, in seconds.
  Authored<float> _passed{"_passed", 0.15f};
};

}  // namespace samples

COMPONENT(samples::FieldSample);
