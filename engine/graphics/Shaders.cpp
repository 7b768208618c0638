/*
 * Builds three programs on one vertex stage and switches between them. Vertices arrive already
 * projected, so that stage only passes them on and unpacks the page layer from the glow's fourth
 * byte. Construction, use and destruction all need a current GL context.
 */
#include "engine/graphics/Shaders.h"

#include <GLES3/gl3.h>

namespace engine {

namespace {

// Everything has full precision: a software renderer would only spend time on converting to less.
constexpr const char* kVertexSource = R"(#version 300 es
layout(location = 0) in vec4 position;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 glow;
out vec3 point;
out vec4 tint;
out vec3 light;
void main() {
    gl_Position = position;
    point = vec3(texel, glow.a * 255.0);
    tint = color;
    light = glow.rgb;
}
)";

// Colours are premultiplied, so alpha is the most a channel can hold. Light closes part of the gap
// to it: 0.4 with alpha 1 and light 0.5 becomes 0.7, and clear pixels stay clear.
constexpr const char* kPlainSource = R"(#version 300 es
precision highp float;
uniform highp sampler2DArray pages;
in vec3 point;
in vec4 tint;
in vec3 light;
out vec4 shown;
void main() {
    vec4 color = texture(pages, point) * tint;
    shown = vec4(color.rgb + light * (color.a - color.rgb), color.a);
}
)";

constexpr const char* kSolidSource = R"(#version 300 es
precision highp float;
in vec4 tint;
out vec4 shown;
void main() {
    shown = tint;
}
)";

// The wave is placed by gl_FragCoord, so it stays fixed to the picture and not to the figure. Its
// y is flipped because textures count from the top. Multiplying by the figure's alpha keeps it
// inside the outline; blend 0 shows the wave over the figure, and blend 1 the figure alone.
constexpr const char* kWavingSource = R"(#version 300 es
precision highp float;
uniform highp sampler2DArray pages;
uniform vec2 layerAndRepeat;
uniform vec4 place;
uniform vec2 shift;
uniform vec4 color;
uniform float blend;
in vec3 point;
in vec4 tint;
in vec3 light;
out vec4 shown;
void main() {
    vec4 figure = texture(pages, point) * tint;
    figure.rgb += light * (figure.a - figure.rgb);
    vec2 tile = fract(gl_FragCoord.xy * layerAndRepeat.y + shift);
    vec4 wave = texture(pages, vec3(place.xy + vec2(tile.x, 1.0 - tile.y) * place.zw, layerAndRepeat.x)) * color;
    shown = vec4(mix(wave.rgb * figure.a + figure.rgb * (1.0 - wave.a), figure.rgb, blend), figure.a);
}
)";

// A failed compile shows up later, when the program doesn't link.
unsigned Compile(unsigned kind, const char* source) {
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    return shader;
}

unsigned Link(const char* fragmentSource, std::string& problem) {
    const unsigned program = glCreateProgram();
    for (const unsigned shader :
         {Compile(GL_VERTEX_SHADER, kVertexSource), Compile(GL_FRAGMENT_SHADER, fragmentSource)}) {
        glAttachShader(program, shader);
        // An attached shader is only marked here, and goes when its program is deleted.
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    int linked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (!linked) {
        char text[512] = "";
        glGetProgramInfoLog(program, sizeof text, nullptr, text);
        // A later failure replaces an earlier text; success leaves it alone.
        problem = text;
    }
    return program;
}

} // namespace

// The initialisers write to problem_, so it must be declared before the three programs: members
// are initialised in order of declaration.
Shaders::Shaders()
    : plain_(Link(kPlainSource, problem_)), solid_(Link(kSolidSource, problem_)),
      waving_(Link(kWavingSource, problem_)) {
    place_ = glGetUniformLocation(waving_, "place");
    repeat_ = glGetUniformLocation(waving_, "layerAndRepeat");
    shift_ = glGetUniformLocation(waving_, "shift");
    color_ = glGetUniformLocation(waving_, "color");
    blend_ = glGetUniformLocation(waving_, "blend");
}

Shaders::~Shaders() {
    glDeleteProgram(plain_);
    glDeleteProgram(solid_);
    glDeleteProgram(waving_);
}

void Shaders::UsePlain() const {
    glUseProgram(plain_);
}

void Shaders::UseSolid() const {
    glUseProgram(solid_);
}

void Shaders::UseWaving(const Waving& waving, float screenHeight) const {
    const TexturePlace& place = waving.place;
    const Color color = waving.color.Premultiplied();
    // glUniform calls act on the current program, so this has to precede them.
    glUseProgram(waving_);
    glUniform4f(place_, place.offset.x, place.offset.y, place.scale.x, place.scale.y);
    // Repeat 3 at height 720 gives 1/240, so a tile spans 240 pixels.
    glUniform2f(repeat_, static_cast<float>(place.layer), waving.repeat / screenHeight);
    glUniform2f(shift_, waving.shift.x, waving.shift.y);
    glUniform4f(color_, color.r, color.g, color.b, color.a);
    glUniform1f(blend_, waving.blend);
}

} // namespace engine
