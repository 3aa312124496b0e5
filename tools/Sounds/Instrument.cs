/*
 * Maps the instrument names used in effect lines to the numbers that MIDI output needs. Effect
 * looks up a name through Get and gives each note the instrument's Key, or a parsed pitch if Key
 * is null. Midi then picks the drum channel when Key is set, and lengthens notes by Ring.
 */
namespace Quillet.Tools.Sounds;

/// <summary>An instrument of the sound font.</summary>
/// <param name="Program">Its number in General MIDI.</param>
/// <param name="Ring">How many seconds its notes last beyond their written length.</param>
/// <param name="Key">The key of the drum kit. Null for other instruments.</param>
internal sealed record Instrument(int Program, double Ring = 0, int? Key = null)
{
    /// <summary>
    /// Names are case-sensitive, and a repeated name would silently replace the earlier entry. Hits
    /// of one drum share a key, so each cuts off the last: a 0.1 s "triangle" note rings until 1.3
    /// s unless struck again sooner.
    /// </summary>
    private static readonly Dictionary<string, Instrument> All = new()
    {
        ["piano"] = new(0, 0.9),
        ["epiano"] = new(4, 0.5),
        ["celesta"] = new(8, 1.6),
        ["glock"] = new(9, 1.6),
        ["musicbox"] = new(10, 1.6),
        ["vibes"] = new(11, 1.4),
        ["marimba"] = new(12, 0.8),
        ["guitar"] = new(24, 0.8),
        ["bass"] = new(32),
        ["fretless"] = new(35),
        ["pizzicato"] = new(45, 0.4),
        ["harp"] = new(46, 1.4),
        ["timpani"] = new(47, 1.0),
        ["strings"] = new(48),
        ["slowstrings"] = new(49),
        ["choir"] = new(52),
        ["horn"] = new(60),
        ["brass"] = new(61),
        ["bassoon"] = new(70),
        ["clarinet"] = new(71),
        ["flute"] = new(73),
        ["recorder"] = new(74),
        ["panflute"] = new(75),
        ["crystal"] = new(98, 1.0),
        ["kalimba"] = new(108, 1.0),
        ["woodblock"] = new(115, 0.3),
        ["breath"] = new(121),

        ["sidestick"] = new(0, 0.3, 37),
        ["tambourine"] = new(0, 0.3, 54),
        ["cabasa"] = new(0, 0.2, 69),
        ["guiro"] = new(0, 0.3, 73),
        ["block"] = new(0, 0.2, 76),
        ["lowblock"] = new(0, 0.2, 77),
        ["triangle"] = new(0, 1.2, 81),
        ["shaker"] = new(0, 0.2, 82),
        ["belltree"] = new(0, 1.8, 84),
    };

    /// <summary>
    /// A missing name yields null from the lookup, which becomes the exception, so callers never
    /// receive null.
    /// </summary>
    public static Instrument Get(string name) =>
        All.GetValueOrDefault(name) ?? throw new FormatException($"There is no instrument called \"{name}\"");
}
