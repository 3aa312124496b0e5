using System.Data.Common;
using System.Net.Sockets;
using Quillet.Server;
using Quillet.Service;

// The web server that makes the game's service available to many players. Usage: Quillet.Server PORT DATA CONTENT [SETTINGS]
if (args.Length is < 3 or > 4 || !ushort.TryParse(args[0], out var port))
{
    // The operator starts the server with this script, which passes the arguments.
    Console.Error.WriteLine("./serve --port N --data DIR --settings FILE");
    return 2;
}

var dataFolder = args[1];
var contentFolder = args[2];
var contentCheckInterval = TimeSpan.FromSeconds(5);
try
{
    var settings = args.Length == 4 ? ServerSettings.Read(args[3]) : new();
    if (File.Exists(dataFolder)) throw new IOException($"{dataFolder} is a file, but has to be a folder.");
    Directory.CreateDirectory(dataFolder);
    var databaseFile = Path.Combine(dataFolder, "service.db");
    using DocumentStore documents = settings.Database is null ? new SqliteDocumentStore(databaseFile) : new PostgresDocumentStore(settings.Database);
    var location = (documents as PostgresDocumentStore)?.Location ?? databaseFile;
    // Check the store before starting the service. Otherwise, an error in the store would be reported as an error in the configuration.
    if (!documents.CanReadAndWrite()) throw new IOException($"Nothing can be kept in {location}: the server may not write there, or the disk is full.");
    // Each logger limits its lines per minute. Rejected requests have their own logger, so that they can't suppress other errors.
    var errorLogger = new ThrottledLogger(WriteLine);
    var rejectionLogger = new ThrottledLogger(WriteLine);
    using var service = new GameService(new()
    {
        ContentFolder = contentFolder, DataFolder = dataFolder, Documents = documents,
        Log = errorLogger.LogLine, LogRejectedRequest = rejectionLogger.LogLine, MaxReportBytes = (long)settings.MegabytesForRows << 20,
    });
    service.Content.ReadChangedFiles();
    DocumentStore.ReserveThreads();
    using var requests = new RequestQueue(settings.CallsAtOnce);
    var filesFolder = settings.Files ?? Path.Combine(dataFolder, "files");
    using var app = new HttpServer(service, requests, errorLogger).CreateApp(port, settings, filesFolder);
    app.Start();
    WriteLine($"The service listens on port {port}, and keeps its data in {location}.");
    // Check regularly for changed content files, so that errors in them are logged before a player needs the file.
    using var contentTimer = new Timer(_ => service.Content.ReadChangedFiles(), null, contentCheckInterval, contentCheckInterval);
    app.WaitForShutdown();
    return 0;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException or SocketException
    or InvalidDataException or DbException or ArgumentException)
{
    Console.Error.WriteLine(error.Message.ReplaceLineEndings(" ").Trim());
    return 1;
}

// Ignore errors when writing to the log. The server should keep running even if the disk with the log file is full.
static void WriteLine(string line)
{
    try { Console.WriteLine(line); }
    catch (IOException) { }
}
