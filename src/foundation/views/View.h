#pragma once

#include "Component.h"
#include "Log.h"
#include "Object.h"
#include "Pointer.h"
#include "Scenes.h"
#include "Templates.h"
#include "foundation/Action.h"
#include "foundation/views/KeyBookmark.h"
#include "foundation/views/ShortcutKeyManager.h"

#include <string_view>
#include <vector>

// What can't go on while a view shows, whoever has the input. The view that has it keeps the party from
// walking by that alone, so most screens halt nothing.
enum class Halts
{
    Nothing,
    Party,  // takes no step and opens no menu
    Speech, // nor does the dialogue box go on
};

// A screen, a box or a notice: a layout that is shown and hidden. While it shows, its
// input handler is on the stack; afterwards the arrow keys are where they were before.
class View : public stage::Component
{
public:
    static constexpr Halts halts = Halts::Nothing;

    View();
    void Show() { Owner().SetActive(true); }
    void Hide() { Owner().SetActive(false); }
    // Hides, but on the way to the next scene only once that is there: without this view, the former scene
    // would flash up.
    stage::Routine HideOnArrival();
    // Hides until the next one, which the caller then shows, calls GoBack. If that only hides, this one stays
    // hidden.
    void GiveWayTo(View& next);
    // Hides, and whoever gave way to it shows again.
    void GoBack();
    // Whether a view that shows halts this.
    static bool AnyHalts(Halts what);

protected:
    // Once a frame while no newer view takes the input. True takes it.
    virtual bool OnInput() { return true; }
    virtual void OnOpened() {}
    virtual void OnClosed() {}

    // For the OnInput of a screen full of controls: the keys go from one control to the next, and the view
    // goes back when `hides` says that the key to close it was pressed.
    bool HideOrWalk(bool hides);

private:
    virtual Halts WhatItHalts() const { return halts; }
    void OnShown() final;
    void OnHidden() final;
    const InputHandler shortcutFunc;
    stage::Handle<View> gaveWay;
    KeyBookmark keysBefore, keysOnFormer;
};

// The base of every kind of view. A view is made from its layout on first use; GetHidden makes another one
// if the newest shows. T names its layout, whether it outlives the scene, and what it halts, if anything:
//
//     class LoadingCanvas : public ViewOf<LoadingCanvas>
//     {
//     public:
//         static constexpr const char* layout = "Prefab/UI/LoadingCanvas";
//         static constexpr bool lasting = true;
//         static constexpr Halts halts = Halts::Party;
template <class T>
class ViewOf : public View
{
public:
    // The newest one; hidden when it is made.
    static T& GetInstance()
    {
        T* newest = Newest();
        return newest ? *newest : Make();
    }
    // One that doesn't show, so that what shows stays as it is.
    static T& GetHidden()
    {
        T* newest = Newest();
        return newest && !newest->Owner().Active() ? *newest : Make();
    }
    // Whether any of them shows.
    static bool GetInstanceActive()
    {
        for (const auto& instance : instanceList)
            if (instance && instance->Owner().Active())
                return true;
        return false;
    }

protected:
    static T* Newest()
    {
        std::erase_if(instanceList, [](const auto& instance) { return !instance; });
        return instanceList.empty() ? nullptr : instanceList.back().Get();
    }

private:
    Halts WhatItHalts() const final { return T::halts; }
    static T& Make()
    {
        using stage::Scenes;
        stage::Object& made =
            stage::Templates::Make(T::layout, T::lasting ? Scenes::Lasting() : Scenes::Root());
        made.SetActive(false);
        T& view = made.Add<T>();
        instanceList.emplace_back(view);
        return view;
    }
    static inline std::vector<stage::Handle<T>> instanceList;
};

// What a scroll view scrolls; any other object itself.
stage::Object& ContentOf(stage::Object& object);

// The cells of a list, made from their layout as they are needed; a shorter list hides
// the surplus. In a scroll view they lie in its content.
template <class Cell>
class CellList
{
public:
    CellList(stage::Object& parent, std::string_view layout_) : content(ContentOf(parent)), layout(layout_) {}
    CellList() = default;

    // The cell at this index, made if it is missing, and shown.
    Cell& At(std::size_t index)
    {
        while (cells.size() <= index)
            cells.push_back(&stage::Templates::Make(layout, *content).Get<Cell>());
        cells[index]->Owner().SetActive(true);
        return *cells[index];
    }
    void HideFrom(std::size_t count)
    {
        for (std::size_t i = count; i < cells.size(); ++i)
            cells[i]->Owner().SetActive(false);
    }
    // One cell for each element, filled by `fill(cell, element)`.
    template <class Elements, class Fill>
    void Show(const Elements& elements, Fill fill)
    {
        std::size_t count = 0;
        for (const auto& element : elements)
        {
            fill(At(count), element);
            if constexpr (requires { element.get(); })
                StandFor(element.get(), count);
            ++count;
        }
        HideFrom(count);
    }
    // All that were made, also the hidden ones.
    const std::vector<Cell*>& All() const { return cells; }

private:
    void StandFor(const void* thing, std::size_t index)
    {
        things.resize(cells.size());
        if (std::exchange(things[index], thing) != thing)
            stage::Pointer::IgnoreUntilSeen(cells[index]->Owner());
    }

    stage::Handle<stage::Object> content;
    std::string layout;
    std::vector<Cell*> cells;
    std::vector<const void*> things; // what each cell shows; may be gone, so only compare them
};
