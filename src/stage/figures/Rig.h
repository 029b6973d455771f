#pragma once

#include "Geometry.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// How a part stands at its joint: turned by degrees (counter-clockwise), moved in units of the drawings (y
// up), stretched by factors, faded.
struct Joint
{
    float turn = 0, x = 0, y = 0, wide = 1, high = 1, alpha = 1;

    friend bool operator==(const Joint&, const Joint&) = default;
};
using Pose = std::vector<Joint>;

// A movement as keys over time, with marks at the moments that become events.
struct Motion
{
    enum class Ease
    {
        Soft,
        Fast,
        Even,
        Still
    };
    struct Key
    {
        float time, value;
        Ease ease;      // on the way to this key
        bool fromStand; // the value is added to how the figure stands
    };
    struct Curve
    {
        int part;
        float Joint::* channel;
        std::vector<Key> keys;
    };
    struct Mark
    {
        float time;
        int value;
    };

    float seconds = 1;
    std::vector<Curve> curves;
    std::vector<Mark> marks;

    // Expects in `pose` how the figure stands; changes what the motion moves and leaves the rest.
    void Apply(float time, Pose& pose) const;
};

// The shapes with each dye in them ("&robe;") replaced by its colour.
std::string Dyed(const std::string& shapes,
                 const std::function<std::string(const std::string& dye)>& colorOf);

// A kind of puppet, read from a folder below "figures": the parts it is cut into
// (parts.tsv), what they can wear (every .svg) and how they move (motions.txt).
class Rig
{
public:
    // Read on first use and kept. An unknown one is logged and has no parts.
    static const Rig& Named(const std::string& name);
    const std::string& Name() const { return name; }

    struct Part
    {
        std::string name;
        int parent;         // -1 for the root
        Vec2 joint;         // from the parent's, y down
        std::string art;    // which Piece of a garment it shows; near and far limbs share one
        float shade;        // multiplies its colours: the far limbs are a little darker
        bool outsideBounds; // not counted for Look::Bounds: what hands hold, and the two below
        bool ornament;      // plumes, flags and wings, which Look::BoundsWithOrnaments counts
        bool hidden;        // until a movement shows it
    };
    // In drawing order, the farthest first.
    const std::vector<Part>& Parts() const { return parts; }
    // Every part after its parent.
    const std::vector<int>& ParentsFirst() const { return parentsFirst; }
    // -1 if there is none.
    int Find(std::string_view part) const;

    // What a garment shows on a part: shapes around the part's joint, and what they cover.
    struct Piece
    {
        std::string shapes;
        Rect box;
    };
    // nullptr if it shows nothing there.
    const Piece* Find(const std::string& garment, const std::string& art) const;
    bool HasGarment(const std::string& garment) const { return wardrobe.contains(garment); }
    // How a build ("胖") stretches each part; nullptr if there is none of this name.
    const std::vector<Vec2>* FindBuild(const std::string& build) const;
    const Motion* FindMotion(const std::string& motion) const;

private:
    explicit Rig(const std::string& name_);
    void ReadParts(const std::string& folder);
    void ReadWardrobe(const std::string& file);
    void ReadMotions(const std::string& folder);
    void ReadKeys(std::string_view line, Motion& motion, const std::string& where);

    std::string name;
    std::vector<Part> parts;
    std::vector<int> parentsFirst;
    std::map<std::string, std::vector<Vec2>> builds;
    // By garment, then by art; measured when they are first worn.
    mutable std::map<std::string, std::map<std::string, Piece>> wardrobe;
    std::map<std::string, Motion> motions;
};

} // namespace stage
