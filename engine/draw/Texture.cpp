#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>

#include <utility>

Texture::Texture(int width, int height, Pixels pixels)
    : Texture(width, height, [pixels = std::move(pixels)]() mutable { return std::move(pixels); }) {}

Texture::Texture(int width, int height, std::function<Pixels()> load)
    : width(width), height(height), load(std::move(load)) {}

Texture::~Texture() {
    if (handle != 0) glDeleteTextures(1, &handle);
}

void Texture::Prepare() {
    if (load) loading = std::async(std::launch::async, std::exchange(load, nullptr));
}

unsigned Texture::Handle() {
    if (handle != 0) return handle;
    const Pixels pixels = loading.valid() ? loading.get() : std::exchange(load, nullptr)();
    glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return handle;
}
