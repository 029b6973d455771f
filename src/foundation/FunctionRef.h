#pragma once

#include <concepts>
#include <memory>
#include <type_traits>
#include <utility>

// A callable borrowed for the length of a call: `FunctionRef<void(int)>` as a parameter takes any
// lambda without copying it.
template <class Signature>
class FunctionRef;

template <class Result, class... Values>
class FunctionRef<Result(Values...)>
{
public:
    template <class Callable>
        requires(!std::same_as<std::remove_cvref_t<Callable>, FunctionRef>)
    FunctionRef(Callable&& callable)
        : target(const_cast<void*>(static_cast<const void*>(std::addressof(callable)))),
          call(
              [](void* object, Values... values) -> Result
              {
                  return (*static_cast<std::remove_reference_t<Callable>*>(object))(
                      std::forward<Values>(values)...);
              })
    {
    }
    Result operator()(Values... values) const { return call(target, std::forward<Values>(values)...); }

private:
    void* target;
    Result (*call)(void*, Values...);
};
