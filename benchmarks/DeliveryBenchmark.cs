/*
 * Times the check of installed content against its description. Run points the storage at a new
 * temporary folder, starts the services, lets Install write the files and their checksums, and
 * then steps the game until each VerifyPackContentCommand is complete. The folder is deleted only
 * after the provider and the game are disposed.
 */
using Engine;
using Kernova.Bundles;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Newtonsoft.Json;

namespace Benchmarks;

/// <summary>How long it takes to check 200 MB of installed places.</summary>
internal static class DeliveryBenchmark
{
    private const int PlaceCount = 10;
    /// <summary>
    /// 20 &lt;&lt; 20 is 20,971,520 bytes, so ten places make the 200 MB.
    /// </summary>
    private const int PlaceSize = 20 << 20;

    public static void Run()
    {
        Storage.Root = Directory.CreateTempSubdirectory("delivery-").FullName;
        using (var game = new Game())
        {
            var services = new ServiceCollection();
            KernovaBindInstaller.InstallBindings(services);
            using var provider = services.BuildServiceProvider();
            provider.StartServices();
            Install();
            BundlesModel.Instance.ParseServerVersion("""{ "ClustersInfo": { "all": "all-1" }, "Checksums": { "any": "0" } }""");
            Measure.Print("delivery.verify", Measure.Median(15, () =>
            {
                var check = new VerifyPackContentCommand("all");
                check.Execute();
                while (!check.Complete)
                    game.Step();
                // A check that fails may end early, so it stops the benchmark instead of passing
                // for a fast run.
                if (!check.Success)
                    throw new InvalidOperationException(check.ErrorMessage);
            }), "ms");
        }
        Directory.Delete(Storage.Root, recursive: true);
    }

    private static void Install()
    {
        Directory.CreateDirectory(Path.Combine(Storage.DataFolder, "locationsBundles"));
        Directory.CreateDirectory(Path.Combine(Storage.DataFolder, "packsDescriptions"));
        var files = new Dictionary<string, int> { ["all"] = 1 };
        byte[] bytes = new byte[PlaceSize];
        for (int i = 0; i < PlaceCount; i++)
        {
            // The seed i makes each place differ from the others, yet stay the same in every run.
            // One buffer is enough, since it is written out before the next fill.
            new Random(i).NextBytes(bytes);
            string file = Path.Combine(Storage.DataFolder, "locationsBundles", $"place{i}");
            File.WriteAllBytes(file, bytes);
            files[$"locationsBundles/place{i}"] = PackCRC.GetCRCForFile(file);
        }
        File.WriteAllText(PackDescription.GetPath("all"), JsonConvert.SerializeObject(files));
    }
}
