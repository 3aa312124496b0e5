namespace Quillet.Game.Bowl;

/// <summary>The times after the use of a prop in which it, other props or the tiles can't be used. All are in seconds.</summary>
/// <param name="cooldown">Until the prop itself can be used again.</param>
/// <param name="effectDuration">Until the props that this one excludes can be used.</param>
/// <param name="postDuration">Until the player can take tiles again.</param>
public sealed class Tile3dProp(int id, float cooldown, float effectDuration, float postDuration)
{
    private readonly List<Tile3dProp> excludingProps = [];
    private float cooldownLeft, effectTimeLeft, postTimeLeft;

    public int Id => id;
    public bool HasEffectEnded => effectTimeLeft <= 0;

    /// <summary>Whether the player can't take tiles yet.</summary>
    public bool IsPost => postTimeLeft > 0;

    /// <summary>Adds props that exclude this one: it can't be used while they take effect.</summary>
    public void AddMutualProp(params Tile3dProp?[] props)
    {
        foreach (var prop in props)
            if (prop is not null && !excludingProps.Exists(known => known.Id == prop.Id)) excludingProps.Add(prop);
    }

    /// <summary>Starts all times.</summary>
    public void Use()
    {
        cooldownLeft = cooldown;
        effectTimeLeft = effectDuration;
        postTimeLeft = postDuration;
    }

    public void Update(float seconds)
    {
        cooldownLeft -= seconds;
        effectTimeLeft -= seconds;
        postTimeLeft -= seconds;
    }

    public bool CanUse() => cooldownLeft <= 0 && excludingProps.TrueForAll(static prop => prop.HasEffectEnded);
}
