#pragma once

#include "Component.h"
#include "Geometry.h"

#include <vector>

class BlessBag;

// A lucky bag bursts: a flash, and coins and shreds of its silk that fly on and fall.
class BagBurst : public stage::Component
{
public:
    static void Show(const BlessBag& bag);

private:
    struct Piece
    {
        stage::Object* object;
        stage::Vec2 velocity;
        float spin; // degrees a second
    };
    void Fling(const BlessBag& bag);
    void OnFrame() override;

    std::vector<Piece> pieces;
    stage::Object* flash = nullptr;
    float age = 0;
};
