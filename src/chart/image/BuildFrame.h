// What the image builds of all chart types share: the guard around a build, and the frame of an image that
// shows one scene, such as a pie or a box in space, with titles, tables and legend around it.
#pragma once

#include "chart/RBaseEnt.h"

#include <functional>

// Every build starts with it. Whoever changes settings for a build calls it before. False: the host destroyed
// the chart meanwhile.
bool ReinitializeIfMarked(RBaseEnt &chart);

// Runs `build` as the only image build of the chart, after reinitialising a changed one. False: another build
// is running, the chart cannot be drawn, the host destroyed it, or `build` failed. Then there is no picture.
bool RunImageBuild(RBaseEnt &chart, const std::function<bool()> &build);

// Starts the layout of a complete image with the text size that host or user chose.
void TakeChosenTextSize(RBaseEnt &chart);

// Leaves gradient and bitmap of an area to PaintBackground.
void AddBackground(RBaseEnt &chart, const RECT &area, const Gradient &gradient, BackgroundBitmap &bitmap,
                   bool outline);

// What a chart type adds to the frame.
struct Scene {
    // Takes the legend's room from GraphRect and finds the places in what is left. False: it would fit with
    // smaller texts. Then it is asked again, and has to do with the last ones. A partial build asks once.
    std::function<bool()> LayOut;
    std::function<void(DeviceContext &)> Draw; // inside GraphRect
    std::function<void()> DrawLegend;
};

// Builds an image around a scene; arguments and result as for ResetImage.
bool BuildSceneImage(RBaseEnt &chart, ImageAction action, Extent size, const Scene &scene);
