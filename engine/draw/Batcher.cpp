#include "engine/draw/Batcher.h"

#include <GLES3/gl3.h>

#include <cstddef>
#include <cstring>
#include <span>
#include <stdexcept>
#include <string>

#include "engine/draw/TexturePages.h"

namespace {

constexpr const char* PointShader = R"(#version 300 es
uniform vec4 view;  // scale and offset from the world to the picture
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 pagePlace;
layout(location = 2) in vec4 tint;
layout(location = 3) in uvec2 source;  // page, channel
layout(location = 4) in vec2 tone;     // gray, flash
layout(location = 5) in vec2 cut;      // edge, sharpness
layout(location = 6) in vec3 veilAbove;
out vec2 uv;
out vec4 color;
flat out float page;
flat out vec4 channel;  // the one that covers, times the sharpness
flat out vec3 veil;
flat out vec4 look;  // gray, flash, the least light that flashes, an offset that half covers the edge

void main() {
    gl_Position = vec4(position * view.xy + view.zw, 0.0, 1.0);
    uv = pagePlace;
    color = tint;
    veil = veilAbove;
    page = float(source.x);
    float sharpness = cut.y * 1024.0;
    channel = sharpness * vec4(source.y == 0u, source.y == 1u, source.y == 2u, source.y == 3u);
    // A figure that is hit keeps its dark outline, or it would vanish on snow. Full white means letters.
    float leastLight = tone.y < 0.99 ? 0.12 : -1.0;
    look = vec4(tone, leastLight, source.y == 4u ? 1.0 : 0.5 - cut.x * sharpness);
}
)";

constexpr const char* PixelShader = R"(#version 300 es
precision highp float;
precision highp sampler2DArray;
uniform sampler2DArray pages;
in vec2 uv;
in vec4 color;
flat in float page;
flat in vec4 channel;
flat in vec3 veil;
flat in vec4 look;
out vec4 pixel;

void main() {
    vec4 picture = texture(pages, vec3(uv, page));
    float covered = clamp(dot(picture, channel) + look.w, 0.0, 1.0);
    float light = dot(picture.rgb, vec3(0.3, 0.59, 0.11));
    float white = look.y * clamp((light - look.z) * 3.6, 0.0, 1.0);
    float gray = look.x * (1.0 - white);
    vec3 paint = picture.rgb * (1.0 - white - gray) + (light * gray + covered * white);
    float alpha = covered * color.a;
    pixel = vec4(paint * color.rgb + veil * alpha, alpha);
}
)";

GLuint Compile(GLenum kind, const char* source) {
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (isCompiled) return shader;
    char text[1024] = {};
    glGetShaderInfoLog(shader, sizeof text, nullptr, text);
    throw std::runtime_error(std::string("the graphics card refuses a shader: ") + text);
}

/// Copies bytes into a buffer that keeps its memory. If it were made anew for every frame, a driver that
/// keeps buffers on the heap would leave that full of holes after a long battle.
void Fill(GLenum buffer, std::span<const std::byte> bytes, std::size_t& room) {
    if (bytes.size() > room) {
        room = 2 * bytes.size();
        glBufferData(buffer, static_cast<GLsizeiptr>(room), nullptr, GL_STREAM_DRAW);
    }
    void* const memory = glMapBufferRange(buffer, 0, static_cast<GLsizeiptr>(bytes.size()),
                                          GL_MAP_WRITE_BIT | GL_MAP_INVALIDATE_BUFFER_BIT);
    if (!memory) return;
    std::memcpy(memory, bytes.data(), bytes.size());
    glUnmapBuffer(buffer);
}

}  // namespace

void Batcher::Prepare() {
    program = glCreateProgram();
    glAttachShader(program, Compile(GL_VERTEX_SHADER, PointShader));
    glAttachShader(program, Compile(GL_FRAGMENT_SHADER, PixelShader));
    glLinkProgram(program);
    view = glGetUniformLocation(program, "view");

    glGenVertexArrays(1, &layout);
    glGenBuffers(1, &pointBuffer);
    glGenBuffers(1, &indexBuffer);
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, pointBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    using Point = DrawList::Point;
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    for (GLuint i = 0; i < 7; ++i)
        glEnableVertexAttribArray(i);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Point), at(offsetof(Point, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Point), at(offsetof(Point, uv)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Point), at(offsetof(Point, color)));
    glVertexAttribIPointer(3, 2, GL_UNSIGNED_BYTE, sizeof(Point), at(offsetof(Point, page)));
    glVertexAttribPointer(4, 2, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Point), at(offsetof(Point, gray)));
    glVertexAttribPointer(5, 2, GL_UNSIGNED_SHORT, GL_TRUE, sizeof(Point), at(offsetof(Point, edge)));
    // Its last byte is unused, but some drivers would copy all points to read three.
    glVertexAttribPointer(6, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Point), at(offsetof(Point, veil)));
}

void Batcher::Draw(const DrawList& list, const Rect& visible) {
    if (list.indices.empty()) return;
    if (program == 0) Prepare();
    glUseProgram(program);
    const Vec2 scale{2.0f / visible.width, 2.0f / visible.height}, center = visible.Center();
    glUniform4f(view, scale.x, scale.y, -center.x * scale.x, -center.y * scale.y);
    Texture::FinishLoading();
    AllTexturePages().Bind();
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, pointBuffer);
    Fill(GL_ARRAY_BUFFER, std::as_bytes(std::span(list.points)), pointRoom);
    Fill(GL_ELEMENT_ARRAY_BUFFER, std::as_bytes(std::span(list.indices)), indexRoom);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(list.indices.size()), GL_UNSIGNED_INT, nullptr);
}
