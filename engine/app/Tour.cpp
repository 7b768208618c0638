/*
 * Plays a script against a world, one line after the other. Play strips each line with StepIn and
 * gives it to Do, which fills in remembered values, looks up the first word in steps_ and lets
 * that step take its arguments from the rest. Conditions go through Check and Read, which look up
 * values_ in the same way. Failures are thrown, and Play returns the first as text with its line
 * number, but Check turns a TourFailure into text itself, so that Wait can try again. The world
 * moves on in Frame, which opens firstScene beforehand if no scene has been opened yet.
 */
#include "engine/app/Tour.h"

#include "engine/app/InterfaceSteps.h"
#include "engine/app/Shell.h"
#include "engine/base/DeveloperMode.h"
#include "engine/base/ErrorWatch.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/graphics/TextConversion.h"
#include "engine/graphics/WorldRenderer.h"
#include "engine/ui/Interface.h"

#include <algorithm>
#include <optional>
#include <set>

namespace engine {

namespace {

/// Remembered values are files, so that they outlast a restart of the game.
std::string RememberedFile(const std::string& name) {
    return "Remembered-" + name;
}

/// Replaces each word "$name" by the value that was remembered under that name.
std::string WithRemembered(const std::string& step) {
    // If 500 was remembered as "before", "expect gold = $before + 10" becomes "expect gold = 500 +
    // 10 ", which Compare can add up. A lone "$" stays as it is.
    std::string result;
    for (const std::string& word : Split(step, ' ')) {
        const bool isName = word.size() > 1 && word.starts_with('$');
        const std::optional<std::string> text = isName ? Files::Read(RememberedFile(word.substr(1))) : word;
        Require(text.has_value(), "nothing was remembered as " + word);
        result += *text + " ";
    }
    return result;
}

/// Returns the result of a text like "500 - 200 + 1", or nothing if it is no such sum.
std::optional<double> Sum(const std::string& text) {
    Arguments terms(text);
    double sum = 0;
    // "500 - 200 + 1" goes through 500 and 300 to 301. Signs and numbers have to be separate
    // words. A text that ends in a sign, like "5 +", leaves the loop without a result, and so does
    // an empty one.
    for (std::string sign = "+"; !terms.Empty() && (sign == "+" || sign == "-"); sign = terms.Word()) {
        const auto term = ParseNumber<double>(terms.Word());
        if (!term) return std::nullopt;
        sum += sign == "+" ? *term : -*term;
        if (terms.Empty()) return sum;
    }
    return std::nullopt;
}

// Check ends the value at the first of these words, so none of them can be an argument of a value.
bool IsComparison(const std::string& word) {
    static const std::set<std::string> comparisons{"=", "!=", "<", "<=", ">", ">=", "has", "lacks"};
    return comparisons.contains(word);
}

bool Compare(const std::string& found, const std::string& comparison, const std::string& wanted) {
    // Every text has the empty one, and most differ from it: such a condition would hold whatever was found.
    Require(!wanted.empty() || comparison == "=", "nothing follows \"" + comparison + "\"");
    if (comparison == "has") return found.find(wanted) != std::string::npos;
    if (comparison == "lacks") return found.find(wanted) == std::string::npos;
    // Only the wanted side may be a sum. If both sides are numbers they are compared as such, so
    // "5.0" equals "5", otherwise the texts have to be the same.
    const std::optional<double> left = ParseNumber<double>(found), right = Sum(wanted);
    const bool equal = left && right ? *left == *right : found == wanted;
    if (comparison == "=") return equal;
    // A number always differs from a mistyped one, so that case fails below.
    if (comparison == "!=" && (!left || right)) return !equal;
    Require(left && right, Format("\"{0}\" and \"{1}\" aren't both numbers", found, wanted));
    // For equal numbers, "<=" and ">=" hold by their "=". Otherwise 5 > 3 holds because neither "5
    // is less" nor "starts with <" is true, while for 5 < 3 just one of them is.
    return equal ? comparison.ends_with('=') : (*left < *right) == comparison.starts_with('<');
}

bool IsNamed(const Object& object, const std::string& name) {
    return object.name == name || object.name == name + "(Clone)";
}

// Goes depth first and lists a parent before its children, which is the order that the numbers in
// "Row:3" count in. Below an inactive or destroyed object nothing is found.
void CollectShown(const Object& parent, const std::string& name, std::vector<Object*>& found) {
    for (const auto& child : parent.Children()) {
        if (!child->ActiveSelf() || child->Destroyed()) continue;
        if (IsNamed(*child, name)) found.push_back(child.get());
        CollectShown(*child, name, found);
    }
}

/// "Row" is the first shown object of that name at any depth, "Row:3" the third.
Object* FindShownBelow(const Object& parent, const std::string& name) {
    const std::size_t colon = name.find(':');
    const int number = colon == std::string::npos ? 1 : Arguments(name.substr(colon + 1)).Int();
    std::vector<Object*> found;
    CollectShown(parent, name.substr(0, colon), found);
    // Numbers count from 1, so "Row:3" is found[2]. A number out of range gives null like a
    // missing name, so a wait can go on until there are enough rows.
    return number >= 1 && number <= int(found.size()) ? found[number - 1] : nullptr;
}

// Takes the name off the arguments, so the operation sees only what follows it. Do and Read then
// call RequireEnd, which makes words left over a failure.
template <class Operation> std::invoke_result_t<Operation, Arguments&>
Call(const std::map<std::string, Operation>& operations, const char* kind, Arguments& arguments) {
    const std::string name = arguments.Word();
    const auto operation = operations.find(name);
    Require(operation != operations.end(), Format("there is no {0} \"{1}\"", kind, name));
    return operation->second(arguments);
}

} // namespace

// The steps added here keep a pointer to this Tour, so it must not move while they are in use.
Tour::Tour(World& world, ErrorWatch& errors) : world_(world), errors_(errors) {
    AddRunSteps();
    AddCheckSteps();
    AddInterfaceSteps(*this);
}

void Tour::AddStep(const std::string& name, Step step) {
    // emplace() doesn't replace an existing entry, so a game's step with the name of a built-in
    // one fails here instead of hiding it.
    Require(steps_.emplace(name, std::move(step)).second, "there are two steps named " + name);
}

void Tour::AddValue(const std::string& name, Value value) {
    Require(values_.emplace(name, std::move(value)).second, "there are two values named " + name);
}

void Tour::AddFlag(const std::string& name, std::function<bool(Arguments&)> flag) {
    // Check accepts "true" without a comparison, so a flag can stand alone as a condition.
    AddValue(name, [flag = std::move(flag)](Arguments& arguments) { return flag(arguments) ? "true" : "false"; });
}

// Running a script

std::string Tour::StepIn(std::string_view line) {
    // A comment begins at a "#" after a space: "pass 2 # let it open" gives "pass 2", while
    // "Item#3" stays whole.
    const std::string step = Trim(line.substr(0, line.find(" #")));
    return step.starts_with('#') ? "" : step;
}

std::string Tour::Play(std::string_view script, int firstLine) {
    int number = firstLine;
    for (const std::string& line : Split(script, '\n')) {
        const std::string step = StepIn(line);
        try {
            if (!step.empty()) Do(step);
        } catch (const std::exception& failure) {
            return Format("line {0}: {1}: {2}", number, step, failure.what());
        }
        ++number;
    }
    return "";
}

void Tour::Do(const std::string& step) {
    Log::Info("> {0}", step);
    Arguments arguments(WithRemembered(step));
    Call(steps_, "step", arguments);
    arguments.RequireEnd();
    // Catches errors from steps that run no frame, since Frame checks for itself.
    FailOnErrors();
}

void Tour::FailOnErrors() {
    const std::string errors = errors_.TakeUnannounced();
    Require(errors.empty(), errors);
}

// There is no "restart" here: ReadRuns cuts the script at that word, so it never reaches Play.
void Tour::AddRunSteps() {
    AddStep("scene", [this](Arguments& arguments) { OpenScene(arguments.Word()); });
    AddStep("pass", [this](Arguments& arguments) { Pass(float(arguments.Number())); });
    AddStep("shot", [this](Arguments& arguments) { Shoot(arguments.Word()); });
    AddStep("developer", [](Arguments&) { DeveloperMode::Set(true); });
    AddStep("seed", [](Arguments& arguments) { Random::Seed(arguments.Int()); });
    AddStep("draws", [](Arguments& arguments) {
        std::vector<double> draws;
        while (!arguments.Empty()) draws.push_back(arguments.Number());
        Random::Script(draws);
    });
}

void Tour::OpenScene(const std::string& name) {
    // Has to be cleared before the call of Frame, which would otherwise come back here without
    // end.
    firstScene.clear();
    const auto change = world_.LoadScene(name);
    Frame();
    // The change is carried out during the frame above, so a scene that isn't ready by now counts
    // as missing.
    Require(change->Ready(), "there is no scene \"" + name + "\"");
}

void Tour::Frame() {
    // The copy is needed because OpenScene clears firstScene while it still uses the name.
    // OpenScene runs a frame itself, so this call still counts as one.
    if (!firstScene.empty()) return OpenScene(std::string(firstScene));
    Shell::Frame(world_);
    FailOnErrors();
}

void Tour::Pass(float seconds) {
    // Rounds to the nearest frame, but runs at least one: 0.5 seconds are 22.5 frames and become
    // 23, and "pass 0" runs one.
    const int frames = std::max(1, static_cast<int>(seconds * Shell::kFramesPerSecond + 0.5f));
    for (int frame = 0; frame < frames; ++frame) Frame();
}

void Tour::Shoot(const std::string& name) {
    Display* display = Display::Current();
    Require(display, "there is no display to draw on");
    // The display of a tour is paused during ordinary frames. It is released just for this
    // picture, in which the interface is drawn over the world.
    const bool wasPaused = std::exchange(display->paused, false);
    world_.Get<WorldRenderer>().Draw(world_);
    world_.Get<Interface>().Draw(world_);
    display->paused = wasPaused;

    ++shots;
    // With pictures at "out/shop", the third shot "door" becomes "out/shop-03-door.png". The count
    // goes on after a restart, since shots starts at what the earlier runs took.
    const std::string file = Format("{0}-{1}{2}-{3}.png", pictures.string(), shots < 10 ? "0" : "", shots, name);
    Require(display->SavePicture(file), "the picture can't be written to " + file);
}

// Finding objects

Object* Tour::FindShown(std::string_view path) const {
    const std::string first(path.substr(0, path.find('/')));
    Object* object = world_.Find(first);
    if (!object) object = world_.Find(first + "(Clone)");
    return object && first != path ? FindShown(*object, path.substr(first.size() + 1)) : object;
}

// Each part may lie at any depth below the one before. There is no going back: if the first
// "Panel" has no "Label", "Panel/Label" finds nothing even if the second has one, and the script
// has to say "Panel:2/Label".
Object* Tour::FindShown(const Object& parent, std::string_view path) {
    const std::string first(path.substr(0, path.find('/')));
    Object* object = FindShownBelow(parent, first);
    return object && first != path ? FindShown(*object, path.substr(first.size() + 1)) : object;
}

Object& Tour::Shown(std::string_view path) const {
    Object* object = FindShown(path);
    Require(object, Format("{0} is not shown", path));
    return *object;
}

// Checking

void Tour::AddCheckSteps() {
    AddStep("expect", [this](Arguments& arguments) {
        const std::string problem = Check(arguments.Rest());
        Require(problem.empty(), problem);
    });
    AddStep("wait", [this](Arguments& arguments) { Wait(arguments); });
    AddStep("patience", [this](Arguments& arguments) { patience_ = float(arguments.Number()); });
    AddStep("error", [this](Arguments& arguments) {
        Require(!arguments.Empty(), "expected a part of the error's text");
        // Has to come before the step that causes the error, since Do checks for unannounced
        // errors after each step.
        errors_.Announce(arguments.Rest());
    });
    AddStep("remember", [this](Arguments& arguments) {
        const std::string file = RememberedFile(arguments.Word());
        Require(Files::Write(file, Read(arguments.Rest())), "the value can't be stored");
    });
}

std::string Tour::Read(const std::string& value) const {
    Arguments arguments(value);
    const std::string found = Call(values_, "value", arguments);
    arguments.RequireEnd();
    return found;
}

std::string Tour::Check(const std::string& condition) const {
    try {
        Arguments words(condition);
        std::string value;
        while (!words.Empty() && !IsComparison(words.Peek())) value += words.Word() + " ";
        const std::string found = Read(value);
        // Without a comparison, the value has to read "true", as those added by AddFlag can.
        if (words.Empty()) return found == "true" ? "" : "it isn't so";
        const std::string comparison = words.Word();
        // Both sides are compared as they would be shown, so one script serves both Chinese scripts.
        const bool holds = Compare(TextConversion::Apply(found), comparison, TextConversion::Apply(words.Rest()));
        return holds ? "" : "found \"" + found + "\"";
    } catch (const TourFailure& unreadable) {
        // An object that isn't shown yet thus counts as an unmet condition, and Wait tries again.
        // A misspelled value does too, so in a wait it is reported only once the patience is used
        // up.
        return unreadable.what();
    }
}

bool Tour::WaitFor(const std::function<bool()>& condition) {
    // With a patience of 2 seconds this checks before each of 90 frames and once more after the
    // last. With 0 it checks once and runs no frame. An error in a frame is thrown from here and
    // ends the wait early.
    for (int frame = 0; frame < patience_ * Shell::kFramesPerSecond; ++frame) {
        if (condition()) return true;
        Frame();
    }
    return condition();
}

void Tour::Wait(Arguments& arguments) {
    // A first word that names no value is taken for a path: "wait Menu/Start" checks "shown
    // Menu/Start". An object with the name of a value needs "shown" written out.
    const bool isPath = !values_.contains(arguments.Peek());
    const std::string condition = (isPath ? "shown " : "") + arguments.Rest();
    std::string problem;
    if (!WaitFor([&] { return (problem = Check(condition)).empty(); }))
        throw TourFailure(Format("after {0} seconds: {1}", patience_, problem));
}

} // namespace engine
