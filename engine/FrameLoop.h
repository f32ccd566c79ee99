#pragma once

class Scene;

/// One frame of everything but input and drawing. The order in which things happen within a frame stands here
/// and nowhere else.
void RunFrameOf(Scene& scene, double realSeconds);
