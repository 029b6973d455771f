#include "content/EnemyFamily.h"

#include "Find.h"
#include "config/Table.h"

#include <map>

const EnemyFamily* EnemyFamily::Named(const std::string& name)
{
    static const auto families = []
    {
        std::map<std::string, EnemyFamily> byName;
        for (EnemyFamily& family :
             ReadTable<EnemyFamily>("enemy_families", {{Key("name"), &EnemyFamily::name},
                                                       {"shownAs", &EnemyFamily::shownAs},
                                                       {"lastSkill", &EnemyFamily::lastSkill},
                                                       {"worth", &EnemyFamily::worth},
                                                       {"human", &EnemyFamily::human},
                                                       {"low", &EnemyFamily::low},
                                                       {"shadowX", &EnemyFamily::shadow, &stage::Vec2::x},
                                                       {"shadowY", &EnemyFamily::shadow, &stage::Vec2::y}}))
            byName.emplace(family.name, std::move(family));
        return byName;
    }();
    return stage::Find(families, name);
}
