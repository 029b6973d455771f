#pragma once

#include "Picture.h"
#include "Rig.h"

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace stage
{

class Costume;
class Painter;

// A puppet dressed as somebody, and how he moves by figures/casts.tsv. Figures with the same name and skins
// share it; its parts become pictures when they are first drawn at some size.
class Look
{
public:
    static std::shared_ptr<const Look> Of(const std::string& name,
                                          const std::vector<std::string>& skins = {});
    // Whether the look of this name, without skins, is made already.
    static bool IsKnown(const std::string& name);
    // One that isn't kept for others: close-ups are large and drawn once.
    static std::shared_ptr<const Look> Alone(const std::string& name, const std::vector<std::string>& skins);

    struct Event
    {
        float time;
        int value;
    };
    struct Track
    {
        std::string name;
        const Motion* motion;
        std::vector<Event> events; // by time
    };
    // nullptr if it has none of this name.
    const Track* Find(std::string_view track) const;

    // Its size as a multiple of its rig's.
    float Size() const { return size; }
    // The poses in which it stands when no track moves it: ready for a fight, and with its weapon put away.
    const Pose& Stand() const { return stand; }
    const Pose& Rest() const { return rest; }
    // What it covers in the pose Stand, without what it holds, in units of the scene; the ground is at y 0.
    Rect Bounds() const { return bounds; }
    // The same with plumes, flags and wings.
    Rect BoundsWithOrnaments() const { return boundsWithOrnaments; }
    // What it covers at the end of a track, with what it holds.
    Rect BoundsAfter(const Track& track) const;
    // Whether it covers this point, in the same pose and units, without what it holds.
    bool Covers(Vec2 point) const;
    // What the part of this name covers, with all that is worn on it.
    Rect BoundsOf(std::string_view part) const;
    // The square that a picture of the head shows.
    Rect Face() const;
    // All of it, or only the part of this name with what hangs on it.
    void Paint(Painter& painter, const Affine& place, const Pose& pose, Color tint,
               std::string_view only = {}) const;

private:
    // A part's picture for one size, and where it lies around the joint, y down.
    struct Cut
    {
        PicturePtr picture;
        Rect box;
    };
    struct Art
    {
        std::string drawing;
        Rect box;
    };
    // Maps a part's own coordinates to the target, and says how opaque the part is.
    struct Place
    {
        Affine affine;
        float alpha = 1;
    };
    using Places = std::vector<Place>;
    struct CutSet
    {
        int step;
        std::vector<Cut> cuts;
    };

    Look(const std::string& name, const Costume& costume);
    void AddArt(const Costume& costume);
    void AddTracks(const Costume& costume);
    void AddBody();
    static std::vector<Event> EventsOf(const std::string& track, const Motion& motion,
                                       const std::string& cell);
    std::size_t Bytes() const;
    Cut MakeCut(const Art& art, float pixelsPerUnit) const;
    const std::vector<Cut>& Cuts(float pixelsPerUnit) const;
    void PlaceParts(const Affine& root, const Pose& pose, Places& places) const;
    Rect BoundsIf(const std::vector<bool>& counted, const Pose& pose) const;

    const Rig* rig;
    float size = 1;
    std::vector<Vec2> build;
    std::vector<Track> tracks;
    Pose stand, rest;
    std::vector<Art> arts;
    std::vector<int> artOfPart;
    Rect bounds, boundsWithOrnaments;
    // For Covers: each part that counts for Bounds, as the mapping from the scene into its own coordinates,
    // and the box that it fills there.
    std::vector<std::pair<Affine, Rect>> body;
    // The pictures of all parts for the last few sizes; the size drawn last comes first.
    mutable std::vector<CutSet> sizes;
    mutable Places places;
};

} // namespace stage
