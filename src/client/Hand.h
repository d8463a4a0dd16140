#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "client/Monkey.h"
#include "engine/Task.h"
#include "engine/testing/ScreenTarget.h"

class Engine;
class TextField;

/// A player's hand and eyes, moved by the lines that come in on a socket. Each is answered by "ok", or by why
/// it can't be done:
///
///     wait TARGET [SECONDS]   until it is seen        gone TARGET [SECONDS]   until it isn't
///     press TARGET            hold TARGET             drag TARGET TARGET
///     twice SECONDS TARGET    presses, and so much later once more, whatever is there by then
///     rest [SECONDS]          looks on, in the game's time
///     type "TEXT"             key NAME                picture FILE
///     swap                    makes the move that an idle player is shown, else any, once it is his turn
///     monkey PRESSES [SEED] [TARGET]   presses whatever can be pressed, or only what stands in a window;
///                             without a seed the same monkey goes on
///     home                    closes what is open, until the isle's own buttons can be pressed
///     link URL                opens a link, as a browser would
///     away                    looks at something else for a moment
///     foreign WORD...         all others in letters that the game's language doesn't use are errors, until
///                             it changes
///     quit                    ends the game
///
/// What was typed is no text that `wait` finds, until the game itself has changed it. `ScreenTarget` tells
/// how targets are written. What is pressed may take its time to appear.
class Hand final : public Object {
 public:
  Hand(Engine& engine, int socket) : _engine(engine), _socket(socket) {}

 protected:
  void OnMade() override;

 private:
  using Words = std::vector<ScreenTarget::Word>;

  /// What has come in, in every frame.
  void Read();
  Task<> Obey();
  /// None while none has come in.
  bool TakeLine(std::string& line);
  Task<> Do(std::string line);

  Task<> Wait(Words words, bool isSeen);
  Task<> Press(Words words, double seconds);
  Task<> PressTwice(Words words);
  Task<> Drag(Words words);
  Task<> Fiddle(Words words);
  Task<> Swap();
  Task<> LookAway();
  static Task<> Drag(Vector2 from, Vector2 to);
  Task<> PressKey(Words words);
  Task<> TakePicture(Words words);
  Task<Vector2> Reach(ScreenTarget target, bool isDragged = false);
  static Task<> Frames(int count);

  void Type(const std::string& text);
  /// The fields that still hold what was typed into them.
  std::vector<Ref<SceneObject>> TypedInto();

  /// Logs texts that nobody has translated.
  void LookForForeignTexts();

  Engine& _engine;
  const int _socket;
  std::string _input;
  /// The finger is lifted as the next frame begins: however long the frames are, a tap becomes no long press,
  /// and nothing moves away under it.
  bool _isTapping = false;
  struct Typed {
    Weak<TextField> field;
    std::string text;
  };
  std::vector<Typed> _typed;
  /// Each is told once.
  std::set<std::string> _told;
  /// The foreign words that may be there as long as the game speaks this language; without one all may.
  std::set<std::string> _foreign;
  std::string _language;
  int _frame = 0;
  Ref<Monkey> _monkey = Make<Monkey>(1);
};
