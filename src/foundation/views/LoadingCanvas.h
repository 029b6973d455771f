#pragma once

#include "foundation/views/View.h"

// The turning lantern over a scene that is being made. It swallows all input.
class LoadingCanvas : public ViewOf<LoadingCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/LoadingCanvas";
    static constexpr bool lasting = true;
    static constexpr Halts halts = Halts::Party;

    static void LoadingStart();
    static void LoadingEnd();
    static bool isLoading() { return GetInstanceActive(); }

private:
    void OnMade() override;
    void OnFrame() override;

    // Degrees for each fiftieth of a second.
    static constexpr float rotateSpeed = 3;
    stage::Object* loadingCircle = nullptr;
};
