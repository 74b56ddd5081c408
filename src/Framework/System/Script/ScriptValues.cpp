// Values on their way into a script and back.
#include <js/Array.h>
#include <js/CharacterEncoding.h>
#include <js/Conversions.h>
#include <js/JSON.h>
#include <js/String.h>

#include "Engine/Core/Json.h"
#include "Framework/System/Script/ScriptEngine.h"

namespace {
// 16 << 20 is 16,777,216, counted in UTF-16 units and not in bytes. Exactly that many still pass,
// as both checks refuse only more.
constexpr size_t kLongest = 16 << 20;  // letters that a script hands over at once
constexpr char kTooLong[] = "out of memory: the text is too long";
}  // namespace

// The result is a bare JS::Value that the collector does not know of. The caller has to root it
// before anything else allocates, as the loop over the members does. Lists and JSON objects arrive
// as copies, so what a script changes in them does not come back.
JS::Value ScriptEnv::Engine::ToScript(const Value& value) {
  switch (value.Type()) {
    case Value::Null: return JS::NullValue();
    case Value::Bool: return JS::BooleanValue(value.ToBool());
    case Value::Int:
    // A script's numbers are doubles, so an integer beyond 2^53 is rounded: 9007199254740993
    // arrives as 9007199254740992.
    case Value::Float: return JS::NumberValue(value.ToDouble());
    case Value::Text: {
      JSString* text = JS_NewStringCopyUTF8N(cx, JS::UTF8Chars(value.View().data(), value.View().size()));
      if (!text) Throw();
      return JS::StringValue(text);
    }
    case Value::Held: break;
  }
  if (auto list = value.To<JsonArray>()) return ListToScript(list->items);
  if (auto members = value.To<JsonObject>()) {
    JS::RootedObject copy(cx, JS_NewPlainObject(cx));
    if (!copy) Throw();
    for (auto [name, member] : members->Each()) {
      JS::RootedValue key(cx, ToScript(name)), of(cx, ToScript(member));
      JS::RootedId id(cx);
      // Defined and not set, so that a member named "__proto__" becomes an ordinary member instead
      // of changing the prototype.
      if (!JS_ValueToId(cx, key, &id) || !JS_DefinePropertyById(cx, copy, id, of, JSPROP_ENUMERATE)) Throw();
    }
    return JS::ObjectValue(*copy);
  }
  // Only a function of this very engine can go back as the script's own object; one of another
  // engine is handed over below like any other object.
  if (auto function = value.To<Function>(); function && function->engine == this)
    return JS::ObjectValue(*function->function);
  Object* object = value.ToObject();
  return object ? JS::ObjectValue(*HandleOf(object)) : JS::NullValue();
}

JS::Value ScriptEnv::Engine::ListToScript(const Args& values) {
  // Rooted as a whole, because making a later item may start a collection while the earlier ones
  // are held nowhere else.
  JS::RootedValueVector items(cx);
  for (const Value& value : values)
    if (!items.append(ToScript(value))) Throw();
  JSObject* array = JS::NewArrayObject(cx, items);
  if (!array) Throw();
  return JS::ObjectValue(*array);
}

Value ScriptEnv::Engine::FromScript(JS::HandleValue value) {
  if (value.isNullOrUndefined()) return {};
  if (value.isBoolean()) return value.toBoolean();
  if (value.isInt32()) return value.toInt32();
  if (value.isDouble()) {
    const double number = value.toDouble();
    // Below 2^53 a whole double is exact and fits an int64_t. So 3e9, too large for isInt32,
    // becomes an integer, while 2.5, 1e300, NaN and infinity stay floating.
    const bool whole = std::abs(number) < 9007199254740992.0 && number == std::trunc(number);
    return whole ? Value(static_cast<int64_t>(number)) : Value(number);
  }
  // Besides strings this takes BigInts, which become their digits, and symbols, which JS::ToString
  // refuses with an error.
  if (!value.isObject()) return Text(value);
  JS::RootedObject object(cx, &value.toObject());
  if (Object* held = ObjectOf(object)) return held;
  if (JS::IsCallable(object)) return Wrap(object);
  std::u16string json;
  JS::RootedValue copied(cx, value);
  const auto write = [](const char16_t* text, uint32_t length, void* to) {
    static_cast<std::u16string*>(to)->append(text, length);
    return true;
  };
  const size_t before = std::exchange(letters_, 0);  // a value may call us while it is written
  const bool written = JS_Stringify(cx, &copied, countLetters_, JS::UndefinedHandleValue, write, &json);
  // Put back before the check, so that an outer call finds its own count even when Throw leaves
  // here.
  letters_ = before;
  if (!written) Throw();
  JS::RootedValue text(cx, JS::StringValue(JS_NewUCStringCopyN(cx, json.data(), json.size())));
  // What JSON cannot carry is lost on the way: a member that is a function is left out, and NaN
  // becomes null.
  return Json::Parse(Text(text), "a script's value");
}

// (name, value) of each member, before it is written: an error when all of them have too many letters.
bool ScriptEnv::Engine::CountLetters(JSContext* cx, unsigned count, JS::Value* vp) {
  JS::CallArgs call = JS::CallArgsFromVp(count, vp);
  size_t& letters = Of(cx).letters_;
  for (unsigned i : {0, 1})
    if (call.get(i).isString()) letters += JS::GetStringLength(call.get(i).toString());
  call.rval().set(call.get(1));
  // Counted while writing, because a small value can have a huge text: a list that names one
  // string of 1,000,000 letters 20 times is stopped at the 17th.
  if (letters <= kLongest) return true;
  JS_ReportErrorASCII(cx, "%s", kTooLong);
  return false;
}

// The same script function gives the same Function each time while it is listed, so a callback
// that is handed over twice can be recognised.
Value ScriptEnv::Engine::Wrap(JS::HandleObject function) {
  for (Function* known : functions)
    if (known->function == function) return Value(known);
  auto made = Make<Function>(this, function);
  functions.push_back(made.Get());
  return made;
}

std::string ScriptEnv::Engine::Text(JS::HandleValue value) {
  JS::RootedString text(cx, JS::ToString(cx, value));
  if (!text) Throw();
  // Checked before the encoding, which may need three bytes for a unit and so up to 50,331,648
  // bytes for the longest text.
  if (JS::GetStringLength(text) > kLongest) throw ScriptError(kTooLong);
  JS::UniqueChars bytes = JS_EncodeStringToUTF8(cx, text);
  if (!bytes) Throw();
  return bytes.get();
}
