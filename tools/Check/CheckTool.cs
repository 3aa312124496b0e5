namespace Quillet.Tools.Check;

/// <summary>Runs all checks, or those whose names are given, and fails on any break.</summary>
internal static class CheckTool
{
    private const int Shown = 40;
    /// <summary>Seconds for all checks that are asked for by name.</summary>
    private const float Named = 90;

    public static int Run(string[] names)
    {
        if (names is ["mix", var heard]) return new MixAnalysis(heard).PrintReport();
        if (names.Except(ContentCheck.All.Select(check => check.Name)).ToArray() is { Length: > 0 } unknown)
        {
            Console.WriteLine($"There is no check of {string.Join(", ", unknown)}, only of {string.Join(", ", ContentCheck.All.Select(check => check.Name))}.");
            return 2;
        }
        var failed = false;
        foreach (var check in ContentCheck.All.Where(check => names.Length == 0 || names.Contains(check.Name)))
        {
            Console.WriteLine($"== {check.Name}");
            if (names.Length > 0) check.TimeLimit = Named / names.Length;
            string[] breaks = [.. check.FindErrors(".")];
            // What is badly broken may not be fit for a report.
            if (breaks.Length == 0)
                foreach (var line in check.GetSummary(".")) Console.WriteLine(line);
            foreach (var line in breaks.Take(Shown)) Console.WriteLine("  BREAK " + line);
            Console.WriteLine(breaks.Length == 0 ? "No rule is broken.\n" : $"{breaks.Length} broken.\n");
            failed |= breaks.Length > 0;
        }
        return failed ? 1 : 0;
    }
}
