namespace Quillet.Game;

/// <summary>Saves the pictures that the player shares, in a folder on this computer.</summary>
public static class SharedPictures
{
    /// <summary>The folder for shared pictures. It is a subfolder of the player's own pictures. Created if it doesn't exist.</summary>
    private static string Folder
    {
        get
        {
            // With DoNotVerify, the path is returned even if the folder for pictures doesn't exist yet.
            var ownPictures = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);
            var folder = Stage.IsHeadless ? Path.Combine(Stage.DataFolder, "image") : Path.Combine(ownPictures, "Quillet");
            return Directory.CreateDirectory(folder).FullName;
        }
    }

    /// <summary>Saves a picture and returns the address of its file.</summary>
    /// <exception cref="IOException">The picture can't be saved, or its name isn't allowed.</exception>
    public static string Save(byte[] data, string name)
    {
        var path = GetPath(name);
        SafeFile.Write(path, data);
        return new Uri(path).AbsoluteUri;
    }

    /// <exception cref="IOException">The name isn't a plain file name. It could lead to another folder.</exception>
    public static string GetPath(string name)
    {
        var isPlainName = name != "" && name == Path.GetFileName(name) && name is not ("." or "..");
        if (!isPlainName) throw new IOException($"The picture can't be saved as \"{name}\". The name must be a plain file name.");
        return Path.Combine(Folder, name);
    }
}
