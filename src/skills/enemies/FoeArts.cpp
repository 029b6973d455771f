#include "skills/enemies/FoeArts.h"

#include "foundation/Numbers.h"

void Sound::Play() const
{
    if (!name.empty())
        AudioPlayer::PlaySE(name, volume, speed, accelerateEffect);
}

void Slash(const Cast& cast, int value, const std::string& spark)
{
    AudioPlayer::PlaySE("打击2", 1, 1, 0.5f);
    cast.ShowOnTargets(spark);
    cast.Deal({cast.Part(value)});
}

// Aftermaths

Aftermath Leaves(StateIndex state)
{
    return [state](const Cast& cast)
    {
        cast.Afflict(state);
    };
}

Aftermath LeavesCounts(StateIndex state, int value)
{
    return [=](const Cast& cast)
    {
        cast.Afflict(state, Round(cast.Value(value)));
    };
}

Aftermath LeavesByChance(StateIndex state, int value)
{
    return [=](const Cast& cast)
    {
        cast.AfflictByChance(state, cast.Value(value));
    };
}

Aftermath BreaksArmour(StateIndex state, int value)
{
    return [=](const Cast& cast)
    {
        for (GameBattler* target : cast.Targets())
            target->AddState(state, {{AttributeType::DefExtra, -cast.Value(value)}});
    };
}

// Harm

Damages Harm::Parts(const Cast& cast) const
{
    Damages parts;
    for (int value = 1; const DamageType type : types)
        parts.push_back(cast.Part(value++, type));
    return parts;
}

void Harm::Inflict(const Cast& cast, BatchRules rules) const
{
    cast.Deal(Parts(cast), rules);
    Run(aftermath, cast);
}

Action<int> Harm::Phases(const Cast& cast, Sound sound, int heard) const
{
    return [&cast, sound, heard, after = aftermath](int phase)
    {
        if (phase == heard)
            sound.Play();
        if (phase == 2)
            Run(after, cast);
    };
}

void SendWave(Cast& cast, const Rows& rows, const Harm& harm)
{
    Wave(cast, rows, [&cast, parts = harm.Parts(cast)](const Battlers& foes) { cast.DealTo(foes, parts); });
}
