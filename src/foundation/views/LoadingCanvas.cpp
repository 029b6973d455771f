#include "foundation/views/LoadingCanvas.h"

#include "Time.h"

#include <algorithm>

void LoadingCanvas::OnMade()
{
    loadingCircle = &stage::BindObject(Owner(), "灯笼");
}

void LoadingCanvas::LoadingStart()
{
    LoadingCanvas& canvas = GetInstance();
    if (canvas.Owner().Active())
        return;
    canvas.loadingCircle->euler.z = 0;
    stage::BindObject(canvas.Owner(), "等候").SetActive(false); // still on after a long wait
    canvas.Show();
}

void LoadingCanvas::LoadingEnd()
{
    if (LoadingCanvas* canvas = Newest())
        canvas->Hide();
}

void LoadingCanvas::OnFrame()
{
    loadingCircle->euler.z -= rotateSpeed * std::min(1.f, stage::Time::FrameSeconds() * 50);
    // The words show only after a quarter of a turn: in a shorter wait there is no time to read them.
    stage::BindObject(Owner(), "等候").SetActive(loadingCircle->euler.z < -90);
}
