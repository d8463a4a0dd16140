/*
 * Checks how events call and forget their handlers, and how objects are made, held and let go. A
 * callback ties a target to a method and perhaps to bound values; an event calls its callbacks in
 * the order they were added and finds the one to remove by comparing these parts. Handlers note
 * what they hear, so the tests can read off the order and number of calls.
 */
#include <gtest/gtest.h>

#include "engine/Event.h"
#include "engine/Log.h"

namespace {

struct Listener : Object {
  void Handle(int value) { heard.push_back(value); }
  bool HandleBound(int value, const std::string& bound, size_t factor) {
    heard.push_back(value * static_cast<int>(bound.size() * factor));
    return true;
  }
  bool HandleNothing() {
    heard.push_back(0);
    return true;
  }
  std::vector<int> heard;
};
// Lets one object be named through two pointer types.
struct Derived : Listener {
  int more = 0;
};

// Raising 1 gives 1 from Handle and 1 * 2 * 1 = 2 from HandleBound. Removal with factor 2 then
// matches nothing, while Handle is found through the base pointer although it was added through
// the derived one. So raising 2 adds only 2 * 2 * 1 = 4.
TEST(Callback, ComparesTargetMethodAndBoundValue) {
  auto derived = Make<Derived>();
  Listener* base = derived.Get();
  Event<int> event;
  event += {derived.Get(), &Derived::Handle};
  event += {base, &Listener::HandleBound, "ab", 1};
  event(1);
  event -= {base, &Listener::HandleBound, "ab", 2};
  event -= {base, &Listener::Handle};
  event(2);
  EXPECT_EQ(derived->heard, (std::vector{1, 2, 4}));
  // The same values, whatever they are written as.
  event -= {derived, &Listener::HandleBound, std::string("ab"), 1u};
  EXPECT_TRUE(event.IsEmpty());
}

TEST(Callback, MayDoWithoutArgumentsAndAnswer) {
  auto listener = Make<Listener>();
  Event<int> event;
  event += {listener, &Listener::HandleNothing};
  event += {listener, &Listener::Handle};
  event(7);
  EXPECT_EQ(listener->heard, (std::vector{0, 7}));
}

// One changes the list while it is being called. The raise under way still reaches Two and doesn't
// reach Three; the next one calls Three alone.
TEST(Event, RaisesOverTheHandlersOfItsBeginning) {
  struct Cast : Object {
    Event<> event;
    std::string heard;
    void One() {
      heard += "1";
      event -= {this, &Cast::One};
      event -= {this, &Cast::Two};
      event += {this, &Cast::Three};
    }
    void Two() { heard += "2"; }
    void Three() { heard += "3"; }
  };
  auto cast = Make<Cast>();
  cast->event += {cast, &Cast::One};
  cast->event += {cast, &Cast::Two};
  cast->event();
  EXPECT_EQ(cast->heard, "12");
  cast->event();
  EXPECT_EQ(cast->heard, "123");
  // Three is still subscribed to an event that its own target contains; this unties the two.
  cast->event.Clear();
}

TEST(Event, AFaultEndsTheRaiseAndReachesTheRaiser) {
  auto listener = Make<Listener>();
  Event<int> event;
  event += {listener, &Listener::Handle};
  event += [](int) { ThrowNullReference(); };
  event += {listener, &Listener::Handle};
  try {
    event(1);
    FAIL();
  } catch (const NullReference&) {
    EXPECT_NE(Log::StackOf(std::current_exception()).find("at ThrowNullReference"), std::string::npos);
  }
  EXPECT_EQ(listener->heard, std::vector{1});
}

// Each handler gets the 5 itself, so the result is 5 + 2 and not 6 + 2. Without handlers the
// answer is 0.
TEST(Event, TheLastAnswerCounts) {
  Event<int(int)> event;
  EXPECT_EQ(event(5), 0);
  event += [](int value) { return value + 1; };
  event += [](int value) { return value + 2; };
  EXPECT_EQ(event(5), 7);
}

// The event holds the only reference to the follower, so the end of the source destroys the
// follower while the event is itself being destroyed. The weak reference is empty by then, which
// is why the follower unsubscribes through a raw pointer.
TEST(Event, ItsEndMayEndHandlersThatUnsubscribe) {
  struct Source : Object {
    Event<> event;
  };
  struct Follower : Object {
    explicit Follower(const Ref<Source>& followed) : source(followed), raw(followed.Get()) {}
    ~Follower() override {
      EXPECT_FALSE(source) << "it can't be held any more";
      raw->event -= [] {};
    }
    void Handle() {}
    Weak<Source> source;
    Source* raw;
  };
  auto source = Make<Source>();
  source->event += {Make<Follower>(source), &Follower::Handle};
  source = nullptr;
}

// Subscribe is virtual and its handler uses `name`, so OnMade has to run after the constructors of
// the subclass, not from within that of Base.
TEST(Object, IsWholeWhenItIsMade) {
  struct Base : Object {
    void OnMade() override { Subscribe(); }
    virtual void Subscribe() = 0;
    Event<> event;
  };
  struct Subclass final : Base {
    void Subscribe() override {
      event += [this] { heard += name; };
    }
    std::string name = "whole";
    std::string heard;
  };
  auto object = Make<Subclass>();
  object->event();
  EXPECT_EQ(object->heard, "whole");
}

TEST(Object, EmptyReferencesThrow) {
  const Ref<Listener> none;
  EXPECT_THROW(none->heard.clear(), NullReference);
  EXPECT_THROW(*none, NullReference);
  auto listener = Make<Listener>();
  const Weak<Listener> weak = listener;
  weak->heard.clear();
  listener = nullptr;
  EXPECT_THROW(weak->heard.clear(), NullReference);
}

}  // namespace
