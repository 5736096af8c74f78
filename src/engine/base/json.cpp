/*
 * Turns JSON text into Json values and back, and does the same for values that a TypeInfo
 * describes. Parsing feeds the library's events to Builder, which makes a Json; Reader then walks
 * that Json and the TypeInfo together and fills the value. The other way, the Write functions
 * recurse through a value and leave commas, line breaks and quotes to Writer. Reader and the Write
 * functions have to agree: a special form that one puts out, such as $type or the text NaN, has to
 * be understood by the other.
 */
#include "engine/base/json.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/base/math.h"

namespace engine {
namespace {

// With 64 containers open, a 65th is refused. Write walks the finished tree by recursion, so the
// limit bounds its depth as well.
constexpr int DeepestLevel = 64;
constexpr int MostValues = 4'000'000;  // each takes twenty times the room that it has in the text

// Builds our values out of the parser's events; an explicit stack, so that no text can exhaust ours.
class Builder : public nlohmann::json_sax<nlohmann::json> {
 public:
  Json Result;
  std::string Error;

  bool null() override { return Put({nullptr}); }
  bool boolean(bool value) override { return Put({value}); }
  bool number_integer(number_integer_t value) override { return Put({std::int64_t{value}}); }
  // The parser reports whole numbers without a minus sign as unsigned. Those that fit are stored
  // signed, so 5 and -5 are both found by As<std::int64_t>; only numbers above INT64_MAX stay
  // unsigned.
  bool number_unsigned(number_unsigned_t value) override {
    if (value <= INT64_MAX) return Put({static_cast<std::int64_t>(value)});
    return Put({std::uint64_t{value}});
  }
  bool number_float(number_float_t value, const string_t&) override { return Put({value}); }
  bool string(string_t& value) override { return Put({std::move(value)}); }
  bool binary(binary_t&) override { return false; }
  bool start_object(std::size_t) override { return Open({Json::Object()}); }
  bool start_array(std::size_t) override { return Open({Json::Array()}); }
  bool end_object() override { return Close(); }
  bool end_array() override { return Close(); }
  // Kept until the member's value is complete. That may be much later, when the value is itself a
  // container, so each open container has a name slot of its own.
  bool key(string_t& name) override {
    _names.back() = std::move(name);
    return true;
  }
  bool parse_error(std::size_t, const std::string&,
                   const nlohmann::detail::exception& exception) override {
    Error = exception.what();
    return false;
  }

 private:
  // Places a finished value: as the result when nothing is open, else in the innermost open
  // container. Equal names in an object are all kept, in the order of the text.
  bool Put(Json value) {
    // Containers count too, when they close: {"a":[1,2]} makes four values. Returning false stops
    // the parser, and Error keeps the reason given here.
    if (++_count > MostValues) {
      Error = "too many values";
      return false;
    }
    if (_open.empty()) Result = std::move(value);
    else if (auto* array = std::get_if<Json::Array>(&_open.back().Value))
      array->push_back(std::move(value));
    else std::get<Json::Object>(_open.back().Value).emplace_back(_names.back(), std::move(value));
    return true;
  }
  bool Open(Json value) {
    if (_open.size() >= DeepestLevel) {
      Error = "nested too deeply";
      return false;
    }
    _open.push_back(std::move(value));
    _names.emplace_back();
    return true;
  }
  // The container leaves the stack before it is put, so that Put sees its parent on top, and the
  // parent's pending name along with it. Both stacks must shrink together.
  bool Close() {
    Json value = std::move(_open.back());
    _open.pop_back();
    _names.pop_back();
    return Put(std::move(value));
  }

  int _count = 0;
  std::vector<Json> _open;
  std::vector<std::string> _names;
};

class Writer {
 public:
  explicit Writer(int indent, TypeNames typeNames = TypeNames::Written)
      : NamesTypes(typeNames == TypeNames::Written), _indent(indent) {}
  std::string Text;
  const bool NamesTypes;

  // The library does the escaping. Bytes that are not valid UTF-8 become replacement characters;
  // its default would be to throw.
  void Quoted(std::string_view text) {
    Text += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
  }
  template <class Number>
  void Real(Number value) {
    // JSON has no such numbers, so they go out as texts, which ReadReal turns back.
    if (!std::isfinite(value)) return Quoted(std::isnan(value) ? "NaN" : value < 0 ? "-Infinity"
                                                                                  : "Infinity");
    const std::string text = NumberText(value);
    Text += text;
    // Keeps a real number real when it is parsed again: 2 becomes 2.0, while 0.5 and 1e+20 already
    // show what they are.
    if (text.find_first_of(".e") == text.npos) Text += ".0";
  }
  void Open(char bracket) {
    Text += bracket;
    ++_level;
    _isFirst = true;
  }
  // Has to come before each element of a list; Name does it for the members of an object.
  void Next() {
    if (!_isFirst) Text += ',';
    _isFirst = false;
    BreakLine();
  }
  void Name(std::string_view name) {
    Next();
    Quoted(name);
    Text += _indent < 0 ? ":" : ": ";
  }
  // An empty container closes on the same line, as []. Afterwards the flag speaks of the parent,
  // which now has at least this one element: in [[],1] it brings the comma before the 1.
  void Close(char bracket) {
    --_level;
    if (!_isFirst) BreakLine();
    Text += bracket;
    _isFirst = false;
  }

 private:
  // A negative indent keeps everything on one line, while zero still breaks lines. At level 2 with
  // an indent of 4, the next line starts with 8 spaces.
  void BreakLine() {
    if (_indent >= 0) Text += '\n' + std::string(_level * _indent, ' ');
  }
  int _indent;
  int _level = 0;
  bool _isFirst = true;
};

void Write(Writer& out, const Json& json) {
  if (json.IsNull()) out.Text += "null";
  else if (const auto* flag = json.As<bool>()) out.Text += *flag ? "true" : "false";
  else if (const auto* whole = json.As<std::int64_t>()) out.Text += std::to_string(*whole);
  else if (const auto* large = json.As<std::uint64_t>()) out.Text += std::to_string(*large);
  else if (const auto* real = json.As<double>()) out.Real(*real);
  else if (const auto* text = json.As<std::string>()) out.Quoted(*text);
  else if (const auto* array = json.As<Json::Array>()) {
    out.Open('[');
    for (const Json& element : *array) {
      out.Next();
      Write(out, element);
    }
    out.Close(']');
  } else {
    out.Open('{');
    for (const auto& [name, value] : std::get<Json::Object>(json.Value)) {
      out.Name(name);
      Write(out, value);
    }
    out.Close('}');
  }
}

// The text of a map's key: enumerations by name, although their values are numbers elsewhere.
std::string KeyText(const void* key, const TypeInfo& type) {
  switch (type.Kind) {
    case Kind::Text: return *static_cast<const std::string*>(key);
    case Kind::Integer: return type.IntegerText(key);
    case Kind::DateTime: return static_cast<const DateTime*>(key)->ToText();
    case Kind::Enumeration: {
      const std::string_view name = type.MemberName(type.GetInteger(key));
      // A value without a name is written as its number, which ReadKey accepts as well.
      return name.empty() ? type.IntegerText(key) : std::string(name);
    }
    default: throw std::logic_error("a map with such keys can't be written as JSON");
  }
}

bool ReadKey(std::string_view text, void* key, const TypeInfo& type) {
  if (type.Kind == Kind::Text) {
    *static_cast<std::string*>(key) = text;
    return true;
  }
  if (type.Kind == Kind::DateTime) {
    const auto time = DateTime::Parse(text);
    if (time) *static_cast<DateTime*>(key) = *time;
    return time.has_value();
  }
  // A text that is no member's name falls through to the number below, so both forms that KeyText
  // writes can be read.
  if (type.Kind == Kind::Enumeration)
    if (const auto value = type.MemberValue(text)) return type.SetInteger(key, *value);
  return type.ParseInteger(key, text);
}

// A Json among the described types counts as a literal by its kind, but is written and read as it
// stands, not as a quoted text.
bool IsFree(const TypeInfo& type) { return type.Id == typeid(Json); }

// Declared ahead because WriteFields and this function call each other.
void Write(Writer& out, const void* constValue, const TypeInfo& type);

// Fields of the base come first, from the outermost base down. References are left out with their
// names; only outside of a record, as in a list, do they appear as null.
void WriteFields(Writer& out, void* record, const TypeInfo& type) {
  if (type.Base) WriteFields(out, type.ToBase(record), *type.Base);
  for (const FieldInfo& field : type.Fields) {
    const TypeInfo& fieldType = field.Type();
    if (fieldType.Kind == Kind::Reference) continue;
    out.Name(field.Name);
    Write(out, field.Address(record), fieldType);
  }
}

void Write(Writer& out, const void* constValue, const TypeInfo& type) {
  void* value = const_cast<void*>(constValue);  // the accessors serve readers and writers alike
  switch (type.Kind) {
    case Kind::Boolean: out.Text += *static_cast<bool*>(value) ? "true" : "false"; break;
    case Kind::Integer:
    case Kind::Enumeration: out.Text += type.IntegerText(value); break;
    case Kind::Real:
      // A float must not be widened first: as a double, 0.1f is 0.10000000149011612.
      if (type.Size == sizeof(float)) out.Real(*static_cast<float*>(value));
      else out.Real(*static_cast<double*>(value));
      break;
    case Kind::Text: out.Quoted(*static_cast<std::string*>(value)); break;
    case Kind::DateTime: out.Quoted(static_cast<DateTime*>(value)->ToText()); break;
    case Kind::Literal:
      if (IsFree(type)) Write(out, *static_cast<Json*>(value));
      else out.Quoted(type.Literal->ToText(value));
      break;
    case Kind::Optional:
      if (void* inner = type.Optional->Get(value)) Write(out, inner, type.Element());
      else out.Text += "null";
      break;
    case Kind::List:
      out.Open('[');
      for (std::size_t i = 0; i < type.List->Count(value); ++i) {
        out.Next();
        Write(out, type.List->At(value, i), type.Element());
      }
      out.Close(']');
      break;
    case Kind::Map: {
      out.Open('{');
      struct Context {
        Writer& Out;
        const TypeInfo& Type;
      } context{out, type};
      // ForEach takes a plain function and a pointer, so the lambda can't capture; what it needs
      // travels in the Context, which lives until the call returns.
      type.Map->ForEach(
          value,
          [](void* data, const void* key, void* element) {
            auto& [writer, map] = *static_cast<Context*>(data);
            writer.Name(KeyText(key, map.Key()));
            Write(writer, element, map.Element());
          },
          &context);
      out.Close('}');
      break;
    }
    case Kind::Record:
      out.Open('{');
      WriteFields(out, value, type);
      out.Close('}');
      break;
    case Kind::Pointer: {
      const void* object = type.Pointer->Get(value);
      if (!object) {
        out.Text += "null";
        break;
      }
      const TypeInfo* dynamic = type.Pointer->DynamicType(value);
      if (!dynamic) throw std::logic_error("a record behind a pointer is not registered");
      out.Open('{');
      // The name is needed only where the object is of another type than the pointer declares;
      // without it ReadPointer makes the declared type. It goes first, ahead of the fields.
      if (dynamic != &type.Element() && out.NamesTypes) {
        out.Name("$type");
        out.Quoted(dynamic->Name);
      }
      WriteFields(out, const_cast<void*>(object), *dynamic);
      out.Close('}');
      break;
    }
    case Kind::Reference: out.Text += "null"; break;
  }
}

// Fills a value in place as its type demands and stops at the first failure. What was read until
// then stays in the value, so after a false it may be half old and half new.
class Reader {
 public:
  std::string Error;

  bool Read(const Json& json, void* value, const TypeInfo& type) {
    switch (type.Kind) {
      case Kind::Boolean:
        // The comma matters: the assignment alone would return the flag, and a false that was read
        // well would look like a failure.
        if (const auto* flag = json.As<bool>()) return *static_cast<bool*>(value) = *flag, true;
        return Fail("true or false expected");
      case Kind::Integer:
      case Kind::Enumeration: return ReadInteger(json, value, type);
      case Kind::Real: return ReadReal(json, value, type);
      case Kind::Text:
        if (json.IsNull()) return static_cast<std::string*>(value)->clear(), true;
        if (const auto* text = json.As<std::string>())
          return *static_cast<std::string*>(value) = *text, true;
        return Fail("a text expected");
      case Kind::DateTime:
        if (const auto* text = json.As<std::string>())
          if (const auto time = DateTime::Parse(*text))
            return *static_cast<DateTime*>(value) = *time, true;
        return Fail("a date expected");
      case Kind::Literal:
        if (IsFree(type)) return *static_cast<Json*>(value) = json, true;
        if (const auto* text = json.As<std::string>())
          if (type.Literal->Parse(value, *text)) return true;
        return Fail("a " + std::string(type.Name) + " expected");
      case Kind::Optional:
        if (json.IsNull()) return type.Optional->Reset(value), true;
        return Read(json, type.Optional->Make(value), type.Element());
      case Kind::List: return ReadList(json, value, type);
      case Kind::Map: return ReadMap(json, value, type);
      case Kind::Record: return ReadRecord(json, value, type);
      case Kind::Pointer: return ReadPointer(json, value, type);
      // Whatever stands here is accepted and the reference stays as it is, since only null is ever
      // written for one.
      case Kind::Reference: return true;
    }
    return false;
  }

 private:
  bool Fail(std::string_view reason) {
    if (Error.empty()) Error = reason;
    return false;
  }
  // Puts the place in front of the reason on the way out: "Groups.[3]: a list expected".
  bool FailAt(std::string_view place) {
    // A reason without a place gets a colon, one that has a place gets a dot: "a list expected"
    // becomes "[3]: a list expected", then "Groups.[3]: a list expected".
    const bool isPath = Error.find(": ") != Error.npos;
    Error = std::string(place) + (isPath ? "." : ": ") + Error;
    return false;
  }

  bool ReadInteger(const Json& json, void* value, const TypeInfo& type) {
    // Such a number is above INT64_MAX and does not fit the signed one used below, so it goes
    // through its text.
    if (const auto* large = json.As<std::uint64_t>())
      return type.ParseInteger(value, std::to_string(*large)) || Fail("the number does not fit");
    std::int64_t number = 0;
    // A real number passes if it is whole: 3.0 gives 3, while 3.5 is refused. The bound lies just
    // under 2^63, about 9.22e18, so the cast can't overflow; it stops infinity too, and NaN fails
    // the comparison with itself.
    if (const auto* whole = json.As<std::int64_t>()) number = *whole;
    else if (const auto* real = json.As<double>(); real && std::floor(*real) == *real &&
                                                   std::abs(*real) < 9.2e18)
      number = static_cast<std::int64_t>(*real);
    else if (const auto* name = json.As<std::string>(); name && type.Kind == Kind::Enumeration) {
      const auto member = type.MemberValue(*name);
      if (!member) return Fail("'" + *name + "' is no " + std::string(type.Name));
      number = *member;
    } else return Fail("a whole number expected");
    return type.SetInteger(value, number) || Fail("the number does not fit");
  }

  bool ReadReal(const Json& json, void* value, const TypeInfo& type) {
    if (const auto* real = json.As<double>()) return type.SetReal(value, *real), true;
    if (const auto* whole = json.As<std::int64_t>())
      return type.SetReal(value, static_cast<double>(*whole)), true;
    if (const auto* large = json.As<std::uint64_t>())
      return type.SetReal(value, static_cast<double>(*large)), true;
    if (const auto* text = json.As<std::string>()) {
      if (*text == "NaN") return type.SetReal(value, NAN), true;
      if (*text == "Infinity") return type.SetReal(value, INFINITY), true;
      if (*text == "-Infinity") return type.SetReal(value, -INFINITY), true;
    }
    return Fail("a number expected");
  }

  bool ReadList(const Json& json, void* value, const TypeInfo& type) {
    if (json.IsNull()) return type.List->Resize(value, 0), true;
    const auto* array = json.As<Json::Array>();
    if (!array) return Fail("a list expected");
    // Lists may refuse a length. Every element has its place before the first is read, so At is
    // valid for all indices of the array.
    if (!type.List->Resize(value, array->size())) return Fail("the list has another length");
    for (std::size_t i = 0; i < array->size(); ++i)
      if (!Read((*array)[i], type.List->At(value, i), type.Element()))
        return FailAt("[" + std::to_string(i) + "]");
    return true;
  }

  bool ReadMap(const Json& json, void* value, const TypeInfo& type) {
    // Old entries go first, so the map ends with those of the text alone. A record is different:
    // there, fields that the text omits keep their values.
    type.Map->Clear(value);
    if (json.IsNull()) return true;
    const auto* object = json.As<Json::Object>();
    if (!object) return Fail("an object expected");
    const TypeInfo& keyType = type.Key();
    // One key object serves all entries and is overwritten for each. Behind a void pointer its
    // type is lost, so the deleter has to come from the type description.
    const std::unique_ptr<void, void (*)(void*)> key(keyType.New(), keyType.Delete);
    for (const auto& [name, element] : *object) {
      if (!ReadKey(name, key.get(), keyType)) return Fail("'" + name + "' is no key here");
      if (!Read(element, type.Map->Insert(value, key.get()), type.Element())) return FailAt(name);
    }
    return true;
  }

  bool ReadRecord(const Json& json, void* value, const TypeInfo& type) {
    const auto* object = json.As<Json::Object>();
    if (!object) return Fail("an object expected");
    for (const auto& [name, member] : *object) {
      // A copy, handed to FindField together with the name; the field's address is taken from it,
      // while value still points to the whole record for OnDeserialized.
      void* part = value;
      const FieldInfo* field = type.FindField(name, part);
      // Unknown names are passed over, and so is $type, which ReadPointer has already used.
      if (field && !Read(member, field->Address(part), field->Type())) return FailAt(name);
    }
    // Runs only after every member was read; a failure above returns before it.
    if (type.OnDeserialized) type.OnDeserialized(value);
    return true;
  }

  bool ReadPointer(const Json& json, void* value, const TypeInfo& type) {
    if (json.IsNull()) return type.Pointer->Reset(value), true;
    const TypeInfo* dynamic = &type.Element();
    if (const Json* name = json.Find("$type")) {
      const auto* text = name->As<std::string>();
      dynamic = text ? FindType(*text) : nullptr;
    }
    // Refuses a $type that is unknown or no text, a type that can't be made, and one that is not
    // derived from what the pointer declares. The last would put a foreign object behind the
    // pointer.
    if (!dynamic || !dynamic->New || !dynamic->IsA(type.Element()))
      return Fail("not a type that can stand here");
    // The object stays with this guard until it is read completely. A failure deletes it and
    // leaves the pointer with what it had.
    std::unique_ptr<void, void (*)(void*)> object(dynamic->New(), dynamic->Delete);
    if (!ReadRecord(json, object.get(), *dynamic)) return false;
    // A shared pointer takes over the guard's deleter along with the object. Otherwise the guard
    // lets go, and Adopt gets the bare object.
    if (type.Pointer->IsShared)
      return type.Pointer->Share(value, std::shared_ptr<void>(std::move(object)), *dynamic);
    return type.Pointer->Adopt(value, object.release(), *dynamic);
  }
};

std::optional<Json> ParseText(std::string_view text, std::string* error, bool withComments) {
  Builder builder;
  // The true before withComments makes the parser insist on the end of the text: anything but
  // blanks after the value is an error.
  if (nlohmann::json::sax_parse(text, &builder, nlohmann::json::input_format_t::json, true,
                                withComments))
    return std::move(builder.Result);
  if (error) *error = builder.Error;
  return std::nullopt;
}

}  // namespace

std::optional<Json> Json::Parse(std::string_view text, std::string* error) {
  return ParseText(text, error, false);
}

std::optional<Json> Json::ParseWithComments(std::string_view text, std::string* error) {
  return ParseText(text, error, true);
}

std::string Json::ToText(int indent) const {
  Writer writer(indent);
  Write(writer, *this);
  return std::move(writer.Text);
}

// Searches from the front, so of several equal names the first counts. Null also when this is no
// object, which lets ReadPointer ask before it knows what it has.
const Json* Json::Find(std::string_view name) const {
  const auto* object = As<Object>();
  if (!object) return nullptr;
  for (const auto& [key, value] : *object)
    if (key == name) return &value;
  return nullptr;
}

std::string ToJson(const void* value, const TypeInfo& type, int indent, TypeNames typeNames) {
  Writer writer(indent, typeNames);
  Write(writer, value, type);
  return std::move(writer.Text);
}

bool FromJson(const Json& json, void* value, const TypeInfo& type, std::string* error) {
  Reader reader;
  if (reader.Read(json, value, type)) return true;
  if (error) *error = reader.Error;
  return false;
}

// A text that can't be parsed fails before the value is touched; only the second step can leave it
// partly filled.
bool FromJson(std::string_view text, void* value, const TypeInfo& type, std::string* error) {
  const auto json = Json::Parse(text, error);
  return json && FromJson(*json, value, type, error);
}

}  // namespace engine
