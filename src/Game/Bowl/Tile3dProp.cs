namespace Quillet.Game.Bowl;

/// <summary>Measures how long the player has to wait after using a helper, such as the magnet. All times are in seconds.</summary>
/// <param name="cooldown">The time until the player can use the same helper again.</param>
/// <param name="effectDuration">The time until the player can use other helpers again.</param>
/// <param name="postDuration">The time until the player can take tiles again.</param>
public sealed class Tile3dProp(int id, float cooldown, float effectDuration, float postDuration)
{
    private readonly List<Tile3dProp> excludingProps = [];
    private float cooldownLeft, effectTimeLeft, postTimeLeft;

    public int Id => id;
    public bool HasEffectEnded => effectTimeLeft <= 0;

    /// <summary>Whether the player has just used this helper, and can't take tiles for a moment.</summary>
    public bool IsPost => postTimeLeft > 0;

    /// <summary>Adds other helpers. While one of them is working, the player can't use this one.</summary>
    public void AddMutualProp(params Tile3dProp?[] props)
    {
        foreach (var prop in props)
            if (prop is not null && !excludingProps.Exists(known => known.Id == prop.Id)) excludingProps.Add(prop);
    }

    /// <summary>Called when the player uses this helper. Starts all waiting times.</summary>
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
