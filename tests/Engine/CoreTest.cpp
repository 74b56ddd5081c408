/*
 * Tests the engine's core through what it returns: object lifetime, lenient values, arithmetic,
 * text, ordered maps, JSON, event emission, members found by name, and dice. The Object types at
 * the top are registered with MEMBERS, so that one test can reach them by string alone. Lifetime
 * runs in two stages that several tests step through: an object loses its last Ref or is marked
 * destroyed, and its memory goes later, when Object::FreeUnheld runs. The emitter tests share a
 * receiver that writes its letter into a common string, so the order of calls can be read from
 * that string.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Dice.h"
#include "Engine/Core/EventEmitter.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Core/Members.h"
#include "Engine/Core/Numbers.h"
#include "tests/Expected.h"

namespace {
struct Window : Object {
  int taps = 0;
  std::string title = "x";
  Vec2 size;
  std::vector<int> numbers;
  Ref<Object> held;
  void OnTap() { ++taps; }
  int Wide(std::string text, int times) { return static_cast<int>(text.size()) * times; }
};
struct Wider : Window {
  Color color;
};
}  // namespace
namespace Far {
// Shares its short name with the Window above; the two are told apart by the qualified name given
// to MEMBERS, which is also the name looked up later.
struct Window : Object {
  int doors = 0;
};
}  // namespace Far
MEMBERS(Far::Window, Object, doors)
MEMBERS(Window, Object, taps, title, size, numbers, held, OnTap, Wide)
MEMBERS(Wider, Window, color)

TEST(Objects, EndWithTheFrameAndReadAsNoneWhenDestroyed) {
  auto a = Make<Window>();
  Weak<Window> weak = a;
  Ref<Window> other = a;
  // Both Refs still hold the object here, yet they read as none, and access through them throws
  // instead of touching a dead object.
  a->MarkDestroyed();
  EXPECT_FALSE(other);
  EXPECT_FALSE(weak);
  EXPECT_THROW(other->taps++, NullObject);
  // The last two Refs go, but a Weak reports Freed only after FreeUnheld has run.
  a = other = nullptr;
  EXPECT_FALSE(weak.Freed());
  Object::FreeUnheld();
  EXPECT_TRUE(weak.Freed());
}

TEST(Objects, MayUseThemselvesWhileTheyAreMadeAndEnd) {
  struct Listener : Object {
    // Hands out this before Make has returned a Ref, so a short-lived handle made here must not
    // end the object.
    explicit Listener(EventEmitter& e, int& heard) : heard(heard) { e.OnEvent("year", {this, &Listener::Hear}); }
    // Wrapping this in a Value during destruction must not set off a second deletion.
    ~Listener() override { Value mention(this); }
    void Hear() { ++heard; }
    int& heard;
  };
  struct Owner : Object {
    EventEmitter events;  // a member, which nobody holds by itself
  };
  auto owner = Make<Owner>();
  int heard = 0;
  auto listener = Make<Listener>(owner->events, heard);
  // The constructor already registered Hear for good, so the first emission calls it twice and the
  // second once, which makes 3.
  owner->events.OnceEvent("year", {listener.Get(), &Listener::Hear});
  owner->events.EmitEvent("year");
  owner->events.EmitEvent("year");
  EXPECT_EQ(heard, 3);
  // The emitter still lists this listener, but a registration doesn't keep its receiver alive, so
  // the next FreeUnheld takes it.
  listener = nullptr;
  EXPECT_EQ(Object::FreeUnheld(), 2u);  // with the wrapper of the single call
  EXPECT_EQ(Object::FreeUnheld(), 0u);
}

TEST(Values, ReadLeniently) {
  // Text becomes an int only if it is a whole number that fits, blanks around it aside; "4.2" and
  // "99999999999" give 0. Doubles round halves to the even neighbour, 2.5 to 2 and 3.5 to 4, and
  // stop at the int limits.
  struct {
    Value v;
    int asInt;
    bool asBool;
    const char* asText;
  } cases[] = {{{}, 0, false, ""},
               {" 42 ", 42, false, " 42 "},
               {"4.2", 0, false, "4.2"},
               {"abc", 0, false, "abc"},
               {true, 1, true, "True"},
               {2.5, 2, true, "2.5"},
               {3.5, 4, true, "3.5"},
               {" TRUE ", 0, true, " TRUE "},
               {"yes", 0, false, "yes"},
               {0.1f, 0, true, "0.1"},
               {5, 5, true, "5"},
               {"99999999999", 0, false, "99999999999"},
               {1e20, kMaxInt, true, "1e+20"},
               {-1e20, kMinInt, true, "-1e+20"}};
  for (auto& c : cases) {
    EXPECT_EQ(c.v.ToInt(), c.asInt) << c.asText;
    EXPECT_EQ(c.v.ToBool(), c.asBool) << c.asText;
    EXPECT_EQ(c.v.ToStr(), c.asText);
  }
  EXPECT_EQ(Value("99999999999").ToLong(), 99999999999);
  EXPECT_EQ(Value("3.25").ToDouble(), 3.25);
  // Moving empties the source, so given reads as false afterwards.
  Value given = 5, taken = std::move(given);
  EXPECT_TRUE(taken.ToBool() && !given.ToBool());
}

TEST(Numbers, RoundCutAndDivide) {
  EXPECT_EQ(Truncate(-3.9), -3);
  // Out of range and NaN both give kMinInt, unlike Value::ToInt, which turns 1e20 into kMaxInt.
  EXPECT_EQ(Truncate(3e9), kMinInt);
  EXPECT_EQ(Truncate(NAN), kMinInt);
  // The double nearest 1.005 lies slightly below it, so rounding its exact binary value would give
  // 1.00; the result has to follow the decimal digits.
  EXPECT_EQ(FixedText(1.005, 2), "1.01");
  EXPECT_EQ(FixedText(-0.001, 2), "0.00");
  EXPECT_THROW(Divide(1, 0), DivisionByZero);
  // The true quotient is one more than an int can hold, and a plain division would be undefined
  // behaviour.
  EXPECT_EQ(Divide(kMinInt, -1), kMinInt);
}

TEST(TextRules, FillPlaceholders) {
  Args args{7, 1234567.891, "鸭"};
  EXPECT_EQ(Format("{0}|{1:f2}|{1:n0}|{2}|{{0}}|{0,3}|{0:d3}|{1:0.#}", args),
            "7|1234567.89|1,234,568|鸭|{0}|  7|007|1234567.9");
  EXPECT_THROW(Format("{3}", args), FormatError);
  // Where Format throws, FormatLine hands the text back as it was.
  EXPECT_EQ(FormatLine("{3} {", args), "{3} {");
  // Widths and precisions come from the text itself, so the output has to stay bounded. The last
  // one is the smallest 64-bit number, which has no positive counterpart.
  for (const char* immense : {"{0:f5000}", "{0:d999999999}", "{0:x999999999}", "{0,-9223372036854775808}"})
    EXPECT_LE(Format(immense, args).size(), 1000u) << immense;
  EXPECT_EQ(CutChars("两水a河", 1, 2), "水a");
  // The second character takes two UTF-16 units; a cut after two units would split it, so it is
  // dropped whole.
  EXPECT_EQ(CutUtf16("a𠮷b", 0, 2), "a");
  // Cut off, too long for what it says, half a pair, behind the last character there is.
  for (std::string_view damaged : {"\xE4\xB8", "\xE0\x80\x80", "\xED\xA0\x80", "\xF4\x90\x80\x80"}) {
    // The intact part has 7 characters in 9 bytes. ValidLength stops there, while CharCount adds
    // one for each damaged byte.
    const std::string text = "river 水" + std::string(damaged);
    EXPECT_EQ(ValidLength(text), text.size() - damaged.size());
    EXPECT_EQ(CharCount(text), 7 + damaged.size());
  }
  EXPECT_EQ(ValidLength("𠮷\uFFFD"), 7u);
  EXPECT_EQ(PlainText("a <color=red>b</color>\n<b>c</b> 1 < 2"), "a b c 1 < 2");
}

TEST(OrderedMaps, KeepTheirOrderAndMayChangeWhileWalked) {
  OrderedMap<int> m;
  for (int i = 0; i < 40; ++i) m["k" + std::to_string(i)] = i;
  std::string seen;
  for (auto [key, value] : m.Each()) {
    // Removes an entry the walk has not reached and appends one that it still has to visit.
    if (value == 0) m.Remove("k1"), m["late"] = 99;
    // The entry being visited goes too, yet its value is read on the next line.
    if (value == 2 || value == 99) m.Remove(key);
    if (value < 4 || value > 38) seen += std::to_string(value) + " ";
  }
  EXPECT_EQ(seen, "0 2 3 39 99 ");
  // 40 entries, less k1, k2 and late, plus late once.
  EXPECT_EQ(m.Size(), 38u);
  // A removed key that returns goes to the end, not to its old place.
  m["k1"] = 5;
  std::string last;
  for (auto [key, value] : m.Each()) last = key.Str();
  EXPECT_EQ(last, "k1");
  EXPECT_EQ(*m.Find("k1"), 5);
  EXPECT_FALSE(m.Has("k2"));
}

TEST(JsonTexts, KeepOrderKindsAndTellWhereTheyBreak) {
  // 1.0 must not shrink to 1, and the big number is 2^53 + 1, which a double can't hold, so
  // integers need a kind of their own.
  std::string text = R"({"b":1,"a":[1.0,"x",null,true],"big":9007199254740993})";
  auto o = Json::ParseObject(text);
  EXPECT_EQ(Json::Write(o), text);
  EXPECT_EQ(Value(o)["a"].At(1).ToStr(), "x");
  EXPECT_TRUE(Value(o)["none"]["deeper"].At(3).IsNull());
  Expected::Error("Config/x.json, line 2");
  EXPECT_TRUE(Json::Parse("{\n\"a\" 1}", "Config/x.json").IsNull());
  EXPECT_TRUE(Expected::Seen("line 2"));
  Expected::Error("bottomless, line 1");
  // Nesting this deep would exhaust the stack of a parser that recursed without a limit.
  EXPECT_TRUE(Json::Parse(std::string(100000, '[') + std::string(100000, ']'), "bottomless").IsNull());
  Expected::Error("behind, line 1");
  // The explicit length of 5 keeps the zero byte and the second pair of braces in the input, which
  // a C string would end early.
  EXPECT_TRUE(Json::Parse(std::string_view("{}\0{}", 5), "behind").IsNull());
}

namespace {
struct Ear : Object {
  Ear(EventEmitter& e, std::string& heard, char name) : e(e), heard(heard), name(name) {}
  void Hear() {
    heard += name;
    // Cleared before it runs, so an action that emits again doesn't start itself once more.
    if (auto act = std::exchange(then, nullptr)) act();
  }
  // Builds a new callback at each call; OffEvent therefore has to match by receiver and method.
  GameCallback Cb() { return {this, &Ear::Hear}; }
  EventEmitter& e;
  std::string& heard;
  char name;
  std::function<void()> then;
};
}  // namespace

TEST(Emitter, StandsEveryChangeDuringAnEmission) {
  struct {
    const char* what;
    std::function<void(EventEmitter&, Ear&, Ear&, Ear&, Ear&)> arrange;
    // What is heard while the change happens; second is a later, undisturbed emission. In "a emits
    // again" a is heard, the inner emission adds abc, and the outer one goes on with bc: aabcbc.
    const char* first;
    const char* second;
  } cases[] = {
      {"b removes itself", [](auto& e, auto&, auto& b, auto&, auto&) { b.then = [&] { e.OffEvent("x", b.Cb()); }; },
       "abc", "ac"},
      {"b removes a", [](auto& e, auto& a, auto& b, auto&, auto&) { b.then = [&] { e.OffEvent("x", a.Cb()); }; }, "abc",
       "bc"},
      {"a removes c", [](auto& e, auto& a, auto&, auto& c, auto&) { a.then = [&] { e.OffEvent("x", c.Cb()); }; }, "ab",
       "ab"},
      {"a removes itself and b",
       [](auto& e, auto& a, auto& b, auto&, auto&) {
         a.then = [&] {
           e.OffEvent("x", a.Cb());
           e.OffEvent("x", b.Cb());
         };
       },
       "ac", "c"},
      {"a adds d", [](auto& e, auto& a, auto&, auto&, auto& d) { a.then = [&] { e.OnEvent("x", d.Cb()); }; }, "abcd",
       "abcd"},
      {"a emits again", [](auto& e, auto& a, auto&, auto&, auto&) { a.then = [&] { e.EmitEvent("x"); }; }, "aabcbc",
       "abc"},
      {"b fails", [](auto&, auto&, auto& b, auto&, auto&) { b.then = [] { throw std::runtime_error("no"); }; }, "ab",
       "abc"},
  };
  for (auto& c : cases) {
    auto e = Make<EventEmitter>();
    std::string heard;
    Ref<Ear> ears[4];
    for (int i = 0; i < 4; ++i) ears[i] = Make<Ear>(*e, heard, "abcd"[i]);
    // Each callback is registered twice but heard once, so OnEvent ignores duplicates. The fourth
    // ear stays out until a case adds it.
    for (int i = 0; i < 3; ++i) e->OnEvent("x", ears[i]->Cb()), e->OnEvent("x", ears[i]->Cb());
    c.arrange(*e, *ears[0], *ears[1], *ears[2], *ears[3]);
    try {
      e->EmitEvent("x");
    } catch (std::runtime_error&) {
    }
    EXPECT_EQ(heard, c.first) << c.what;
    heard.clear();
    // Also shows that an exception thrown by a receiver doesn't leave the emitter stuck.
    e->EmitEvent("x");
    EXPECT_EQ(heard, c.second) << c.what;
  }
}

TEST(Emitter, OnceAndForgottenReceivers) {
  auto e = Make<EventEmitter>();
  std::string heard;
  auto ear = Make<Ear>(*e, heard, 'a');
  e->OnceEvent("x", ear->Cb());
  // Unlike OnEvent, a repeated OnceEvent counts. Each registration is gone before its callback
  // runs, so the nested emission reaches only the second: "aa", not more.
  e->OnceEvent("x", ear->Cb());
  ear->then = [&] { e->EmitEvent("x"); };
  e->EmitEvent("x");
  EXPECT_EQ(heard, "aa");
  EXPECT_FALSE(e->IsOnEvent("x"));
  e->OnEvent("x", ear->Cb());
  e->OnEvent("x", {ear.Get(), [&](Args& args) {
                     heard += args.at(0).ToStr();
                     // Receivers share one Args, so the next one reads "!" instead of 5.
                     args[0] = "!";
                   }});
  e->OnEvent("x", {ear.Get(), [&](Args& args) { heard += args.at(0).ToStr(); }});
  heard.clear();
  e->EmitEvent("x", {5});
  EXPECT_EQ(heard, "a5!");
  ear = nullptr;
  Object::FreeUnheld();
  e->EmitEvent("x", {5});
  EXPECT_EQ(heard, "a5!");
}

TEST(MembersByName, ReadWriteAndCall) {
  auto w = Make<Wider>();
  CallMember(w.Get(), "OnTap");
  EXPECT_TRUE(SetMember(w.Get(), "title", "hey"));
  EXPECT_TRUE(SetMember(w.Get(), "size", Json::Parse("[3, 4]")));
  EXPECT_TRUE(SetMember(w.Get(), "color", "#ff0000"));
  EXPECT_FALSE(SetMember(w.Get(), "color", "no such colour"));
  EXPECT_TRUE(SetMember(w.Get(), "numbers", Json::Parse("[1, 2]")));
  // The object now holds itself, and its count can't fall to zero until held is cleared at the
  // end.
  EXPECT_TRUE(SetMember(w.Get(), "held", w));
  EXPECT_FALSE(SetMember(w.Get(), "nothing", 1));
  EXPECT_EQ(GetMember(w.Get(), "taps").ToInt(), 1);
  EXPECT_EQ(w->size.Length(), 5);
  EXPECT_EQ(w->color.g, 0);
  EXPECT_EQ(w->numbers, (std::vector{1, 2}));
  EXPECT_EQ(CallMember(w.Get(), "Wide", {"abc", 2}).ToInt(), 6);
  EXPECT_EQ(MethodOf(w.Get(), "OnTap"), GameCallback(w, &Window::OnTap));
  EXPECT_TRUE(Type::Named("Wider")->New().Get());
  EXPECT_TRUE(SetMember(Type::Named("Far::Window")->New().Get(), "doors", 2));
  w->held = nullptr;
}

TEST(DiceRolls, RepeatFromTheirState) {
  Dice a(7);
  a.Next();
  // Taken after one roll, so the state has to carry the position in the sequence and not just the
  // seed.
  std::string state = a.State();
  int first = a.Below(1000);
  Dice b;
  EXPECT_FALSE(b.Restore("nonsense"));
  EXPECT_TRUE(b.Restore(state));
  EXPECT_EQ(b.Below(1000), first);
  int counts[6] = {};
  for (int i = 0; i < 60000; ++i) ++counts[a.Below(6)];
  // The standard deviation of each count is about 91, so 500 leaves room for more than five of
  // them.
  for (int c : counts) EXPECT_NEAR(c, 10000, 500);
}
