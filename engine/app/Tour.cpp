#include "engine/app/Tour.h"

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/resources/Resources.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Interface.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <cstdio>
#include <iostream>
#include <sstream>

namespace engine {

Tour::Tour(Shell& shell, World& world, std::filesystem::path pictures, std::string firstScene)
    : shell_(shell), world_(world), pictures_(std::move(pictures)), firstScene_(std::move(firstScene)) {
    const auto add = [this](const char* name, std::string (Tour::*step)(const std::string&)) {
        AddStep(name, [this, step](const std::string& rest) { return (this->*step)(rest); });
    };
    // Has been seen to before the game was started.
    AddStep("after", [](const std::string&) { return ""; });
    add("scene", &Tour::OpenScene);
    add("wait", &Tour::Wait);
    add("shot", &Tour::Shoot);
    add("tap", &Tour::Tap);
    add("type", &Tour::Type);
    add("drag", &Tour::Drag);
    add("pass", &Tour::PassTime);
}

bool Tour::Play(std::string_view name, std::string_view script) {
    name_ = name;
    std::istringstream lines{std::string(script)};
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        const std::string step(Trim(line.substr(0, line.find('#'))));
        const std::string problem = step.empty() ? "" : Do(step);
        if (problem.empty()) continue;
        std::cerr << "Tour " << name << ", line " << number << ": " << step << ": " << problem << std::endl;
        Shoot("failed");
        return false;
    }
    std::cout << "Tour " << name << ": " << shots_ << " pictures" << std::endl;
    return true;
}

std::string Tour::Do(const std::string& line) {
    const std::size_t blank = std::min(line.find(' '), line.size());
    const std::string verb = line.substr(0, blank);
    const auto step = steps_.find(verb);
    if (step == steps_.end()) return "there is no step \"" + verb + "\"";
    if (!begun_ && verb != "after" && verb != "scene") OpenScene(firstScene_);
    return step->second(std::string(Trim(line.substr(blank))));
}

std::string Tour::OpenScene(const std::string& name) {
    begun_ = true;
    const auto change = world_.LoadScene(name);
    shell_.Frame(world_);
    return change->Ready() ? "" : "there is no scene \"" + name + "\"";
}

void Tour::Pass(float seconds) {
    const int frames = std::max(1, static_cast<int>(seconds * Shell::framesPerSecond + 0.5f));
    for (int frame = 0; frame < frames; ++frame) shell_.Frame(world_);
}

bool Tour::WaitFor(const std::function<bool()>& condition, float seconds) {
    for (int frame = 0; frame < seconds * Shell::framesPerSecond; ++frame) {
        if (condition()) return true;
        shell_.Frame(world_);
    }
    return condition();
}

Object* Tour::FindShown(std::string_view path) const {
    Object* object = nullptr;
    for (const std::string& name : Split(path, '/')) {
        const auto find = [&](const std::string& wanted) {
            return object ? object->FindDeep(wanted) : world_.Find(wanted);
        };
        Object* found = find(name);
        object = found ? found : find(name + "(Clone)");
        if (!object) return nullptr;
    }
    return object && object->ActiveInHierarchy() ? object : nullptr;
}

std::string Tour::Wait(const std::string& path) {
    return WaitFor([&] { return FindShown(path) != nullptr; }) ? "" : "it was not shown in time";
}

std::string Tour::Shoot(const std::string& name) {
    ++shots_;
    const std::string number = (shots_ < 10 ? "0" : "") + std::to_string(shots_);
    const auto file = pictures_ / (name_ + "-" + number + "-" + name + ".png");
    std::filesystem::create_directories(pictures_);
    return shell_.GetDisplay().SavePicture(file) ? "" : "the picture can't be written to " + file.string();
}

std::string Tour::Tap(const std::string& path) {
    Object* object = FindShown(path);
    if (!object) return "it is not shown";
    const RectTransform* rect = RectTransform::Of(object);
    if (!rect) return "it has no rectangle to tap";

    Interface& interface = world_.Get<Interface>();
    const glm::vec2 middle = rect->ToScreen((glm::vec2(0.5f) - rect->Pivot()) * rect->Size());
    Object* hit = interface.HitAt(middle);
    const Object* wanted = hit;
    while (wanted && wanted != object) wanted = wanted->Parent();
    if (!wanted) return hit ? "it lies below \"" + hit->name + "\"" : "nothing there takes a tap";

    interface.Push(InputEvent::Down(middle));
    shell_.Frame(world_);
    interface.Push(InputEvent::Up(middle));
    Pass(0.1f);
    return "";
}

std::string Tour::PassTime(const std::string& seconds) {
    const auto time = ParseNumber<float>(seconds);
    if (!time) return "expected seconds";
    Pass(*time);
    return "";
}

std::string Tour::Type(const std::string& text) {
    Interface& interface = world_.Get<Interface>();
    if (!interface.Focused()) return "no field has the focus";
    interface.Focused()->SetText("");
    interface.Push(InputEvent::Typed(text));
    shell_.Frame(world_);
    return "";
}

std::string Tour::Drag(const std::string& rest) {
    glm::vec2 from, to;
    float seconds = 0;
    if (std::sscanf(rest.c_str(), "%f,%f %f,%f %f", &from.x, &from.y, &to.x, &to.y, &seconds) < 4)
        return "expected \"x,y x,y seconds\"";

    Interface& interface = world_.Get<Interface>();
    constexpr int steps = 10;
    interface.Push(InputEvent::Down(from));
    shell_.Frame(world_);
    for (int step = 1; step <= steps; ++step) {
        interface.Push(InputEvent::Move(from + (to - from) * (static_cast<float>(step) / steps)));
        shell_.Frame(world_);
    }
    Pass(seconds);
    interface.Push(InputEvent::Up(to));
    shell_.Frame(world_);
    return "";
}

} // namespace engine
