#include "engine/app/Tour.h"

#include "engine/base/Text.h"
#include "engine/ui/Interface.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <cstdio>
#include <iostream>
#include <sstream>

namespace engine {

Tour::Tour(Shell& shell, World& world, std::filesystem::path pictures)
    : shell_(shell), world_(world), pictures_(std::move(pictures)) {
    AddStep("wait", [this](const std::string& rest) { return Wait(rest); });
    AddStep("shot", [this](const std::string& rest) { return Shoot(rest); });
    AddStep("tap", [this](const std::string& rest) { return Tap(rest); });
    AddStep("type", [this](const std::string& rest) { return Type(rest); });
    AddStep("drag", [this](const std::string& rest) { return Drag(rest); });
    AddStep("pass", [this](const std::string& rest) {
        Pass(std::stof(rest));
        return std::string();
    });
}

bool Tour::Play(std::string_view name, std::string_view script) {
    name_ = name;
    std::istringstream lines{std::string(script)};
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        const std::string text(Trim(line.substr(0, line.find('#'))));
        if (text.empty()) continue;

        const std::size_t blank = std::min(text.find(' '), text.size());
        const std::string verb = text.substr(0, blank);
        const auto step = steps_.find(verb);
        const std::string problem = step == steps_.end() ? "there is no step \"" + verb + "\""
                                                         : step->second(std::string(Trim(text.substr(blank))));
        if (problem.empty()) continue;
        std::cerr << "Tour " << name << ", line " << number << ": " << text << ": " << problem << std::endl;
        Shoot("failed");
        return false;
    }
    std::cout << "Tour " << name << ": " << shots_ << " pictures in " << pictures_.string() << std::endl;
    return true;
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
    const std::size_t slash = std::min(path.find('/'), path.size());
    Object* object = world_.Find(path.substr(0, slash));
    if (object && slash < path.size()) object = object->Find(path.substr(slash + 1));
    return object && object->ActiveInHierarchy() ? object : nullptr;
}

std::string Tour::Wait(const std::string& path) {
    return WaitFor([&] { return FindShown(path) != nullptr; }) ? "" : "it was not shown in time";
}

std::string Tour::Shoot(const std::string& name) {
    const std::string number = (++shots_ < 10 ? "0" : "") + std::to_string(shots_);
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

std::string Tour::Type(const std::string& text) {
    Interface& interface = world_.Get<Interface>();
    if (!interface.Focused()) return "no field has the focus";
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
