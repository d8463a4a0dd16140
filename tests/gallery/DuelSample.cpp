/*
 * Builds the field of a duel and shows it either with a hint for a move or in the middle of a
 * match. Duel's Awake makes the cells, the spells and the stones; ShowHint and ShowMatch then find
 * cells and stones by their index among the children, so Awake must have run and the order of
 * making must stay. DuelSample opens the scene and calls one of the two, depending on its flag.
 */
#include "engine/draw/Pictures.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "tests/gallery/SceneSamples.h"

// The field of a duel, filled as a fight would fill it.
namespace samples {

class Spell final : public Component {
 public:
  struct Kind {
    const char* icon;
    const char* look;
    int price;
  };
  // Expects a fresh copy, since the dimming of a spell that is off is not taken back by a later
  // call.
  void Show(const Kind& kind) {
    _icon->SetName(kind.icon);
    _face->GetRect().SetLook(kind.look);
    _price->SetText(std::to_string(kind.price));
    // The string_view makes this compare characters; two plain char pointers would be compared by
    // address.
    if (kind.look == std::string_view("spellOff")) {
      _icon->SetGrey(1);
      _icon->SetAlpha(0.35f);
      _price->SetColor({1, 0.6f, 0.65f, 1});
    }
  }

 private:
  Authored<SceneObject> _face{"_face"};
  Authored<Picture> _icon{"_icon"};
  Authored<Text> _price{"_price"};
};

class Duel final : public Component {
 public:
  void Awake() override {
    for (int i = 0; i < SIZE * SIZE; ++i) {
      // Adding the row number shifts each row by one cell. With an even width, i % 2 alone would
      // give stripes: cells 0 and 6 would look the same.
      _cell.Make(_cells.Get())->GetRect().SetLook((i + i / SIZE) % 2 ? "cellB" : "cellA");
    }
    static constexpr Spell::Kind SPELLS[] = {{"⚡", "spell-blue", 12},      {"🔥", "spell-violet", 20},
                                             {"🌿", "spell-gold", 16},      {"⏳", "spellBase", 24},
                                             {"🌪️", "spell-red", 35}, {"🐉", "spellOff", 80}};
    for (const Spell::Kind& spell : SPELLS) {
      _spell.Make(_spells.Get())->Show(spell);
    }
    static constexpr std::string_view ROWS[SIZE] = {"rtgycr", "ygrctg", "tcysry",
                                                    "gsstsc", "cytgyt", "rgcrty"};
    for (int row = 0; row < SIZE; ++row) {
      for (int column = 0; column < SIZE; ++column) {
        // The text lists the top row first, while stones count rows from the bottom, so text row 0
        // becomes row 5.
        AddStone(ROWS[row][static_cast<size_t>(column)], column, SIZE - 1 - row);
      }
    }
  }

  /// The stone that may move and those that it would complete.
  void ShowHint() {
    // Cell 15 holds the skull that may move down to 21. Cells 19, 20 and 22 hold skulls already,
    // so the move makes four in a line.
    for (const int cell : {15, 19, 20, 22}) {
      _cells->Child(static_cast<size_t>(cell)).GetRect().SetLook("hint");
    }
    _cells->Child(21).GetRect().SetLook("hintTo");
    _hint->SetActive(true);
    Tween::LocalMoveY(_hint, _hint->LocalPosition().y - 6, 0.5f)
        .Ease(Ease::IN_OUT_SINE)
        .Loops(Tween::ENDLESS, LoopKind::BACK_AND_FORTH);
  }

  // Shows the moment after the hinted move. Row 2 loses its four skulls in columns 1 to 4, and the
  // stones above sink by one cell of 88. The skull's new place needs no skull picture, because
  // that stone is hidden at once.
  void ShowMatch() {
    _match->SetActive(true);
    _flash->SetActive(true);
    _bubble->SetActive(false);
    _right->SetLocalRotation(-5);
    // The skull has changed places with the stone below it.
    Stone(3, 3).Get<SpriteRenderer>()->SetSprite(Stone(3, 2).Get<SpriteRenderer>()->GetSprite());
    for (int column = 1; column <= 4; ++column) {
      // The burst ones are gone; those above are on their way down.
      Stone(column, 2).SetActive(false);
      for (int row = 3; row < SIZE; ++row) {
        SceneObject& stone = Stone(column, row);
        // Columns further right take longer, from 1.5 seconds to 2.4, so the stones don't land
        // together.
        Tween::LocalMoveY(stone, stone.LocalPosition().y - 88, 1.2f + 0.3f * static_cast<float>(column))
            .Ease(Ease::IN_QUAD);
      }
    }
    // The lambda holds this component's pointer, so the delayed call is linked to the component.
    DelayedCall(0.55f, [this] { _sparks->Play(); }).Link(*this);
    Tween::LocalMoveY(_damage, _damage->GetObject().LocalPosition().y + 40, 1.2f);
  }

 private:
  static constexpr int SIZE = 6;

  // Turns a place counted from the bottom left into the order of making, which starts at the top:
  // column 3, row 2 is child 3 * 6 + 3 = 21. Burst stones are hidden, not removed, so the indexes
  // keep their meaning.
  SceneObject& Stone(int column, int row) const {
    return _stones->Child(static_cast<size_t>((SIZE - 1 - row) * SIZE + column));
  }
  // A letter that is not in KINDS adds no stone, which would shift the index of each stone after
  // it and mislead Stone.
  void AddStone(char kind, int column, int row) {
    static constexpr std::pair<char, const char*> KINDS[] = {{'r', "red"},   {'y', "yellow"}, {'g', "green"},
                                                             {'t', "theme"}, {'c', "cross"},  {'s', "skull"}};
    for (const auto& [letter, name] : KINDS) {
      if (letter == kind) {
        const auto stone = SceneObject::New(name, _stones.Get())->Add<SpriteRenderer>();
        stone->SetSprite(Pictures::Get().Find(std::string("duel/stone-") + name));
        stone->GetObject().SetLocalPosition(
            {88.0f * static_cast<float>(column), 88.0f * static_cast<float>(row)});
      }
    }
  }

  Authored<SceneObject> _cells{"_cells"};
  Authored<SceneObject> _spells{"_spells"};
  Authored<SceneObject> _stones{"_stones"};
  Authored<SceneObject> _hint{"_hint"};
  Authored<SceneObject> _match{"_match"};
  Authored<SceneObject> _right{"_right"};
  Authored<SceneObject> _flash{"_flash"};
  Authored<SceneObject> _bubble{"_bubble"};
  Authored<WorldText> _damage{"_damage"};
  Authored<Particles> _sparks{"_sparks"};
  Template<SceneObject> _cell{"_cell"};
  Template<Spell> _spell{"_spell"};
};

class DuelSample final : public Component {
 public:
  void Start() override {
    const auto duel = ShowScene("Duel", GetObject())->Get<Duel>();
    _isMatch ? duel->ShowMatch() : duel->ShowHint();
  }

 private:
  Authored<bool> _isMatch{"_isMatch", false};
};

}  // namespace samples

COMPONENT(samples::Spell);
COMPONENT(samples::Duel);
COMPONENT(samples::DuelSample);
