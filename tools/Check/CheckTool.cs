namespace Quillet.Tools.Check;

/// <summary>Runs all checks, or the ones named on the command line. Returns an exit code other than 0 if any of them finds an error.</summary>
internal static class CheckTool
{
    private const int MaxShownErrors = 40;

    /// <summary>In seconds. Checks named on the command line share this time.</summary>
    private const float NamedChecksTime = 90;

    public static int Run(string[] names)
    {
        if (names is ["mix", var recording]) return new MixAnalysis(recording).PrintReport();
        var known = ContentCheck.All.Select(check => check.Name).ToArray();
        var unknown = names.Except(known).ToArray();
        if (unknown.Length > 0)
        {
            Console.WriteLine($"There is no check called {string.Join(", ", unknown)}. Choose from {string.Join(", ", known)}.");
            return 2;
        }
        var failed = false;
        foreach (var check in ContentCheck.All.Where(check => names.Length == 0 || names.Contains(check.Name)))
        {
            Console.WriteLine($"== {check.Name}");
            if (names.Length > 0) check.TimeLimit = NamedChecksTime / names.Length;
            string[] errors = [.. check.FindErrors(".")];
            // Summaries may throw on broken content.
            if (errors.Length == 0)
                foreach (var line in check.GetSummary(".")) Console.WriteLine(line);
            foreach (var line in errors.Take(MaxShownErrors)) Console.WriteLine("  ERROR " + line);
            Console.WriteLine(errors.Length == 0 ? "No errors.\n" : $"{errors.Length} errors.\n");
            failed |= errors.Length > 0;
        }
        return failed ? 1 : 0;
    }
}
