#pragma once

class Scene;

/// Runs one frame: everything but the system's input and drawing. The order in which things happen within a
/// frame stands here and nowhere else.
void RunFrameOf(Scene& scene, double realSeconds);
