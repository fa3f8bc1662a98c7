using CloudSaveSync;
using Kernova.CloudSave;
using Kernova.Connection;
using Kernova.Connection.Http;
using Kernova.Signals;
using Microsoft.Extensions.DependencyInjection;

namespace Persistence.Tests;

/// <summary>Which save a player goes on with who has two devices.</summary>
public sealed class CloudSaveTests : IDisposable
{
    private readonly Slot _slot = new();

    public void Dispose() => Directory.Delete(Storage.DataFolder, recursive: true);

    [Theory]
    [InlineData("1 0 0 0 0 0", "0 9 9 9 9 9", true)]
    [InlineData("0 0 1 0 0 0", "0 9 0 9 9 9", true)]
    [InlineData("0 1 0 0 0 0", "0 0 0 9 9 9", true)]
    [InlineData("0 0 0 1 8 0", "0 0 0 9 7 9", true)]
    [InlineData("0 0 0 1 7 6", "0 0 0 9 7 5", true)]
    [InlineData("0 0 0 9 7 5", "0 0 0 8 7 5", true)]
    [InlineData("0 0 0 1 7 5", "0 0 0 9 7 0", false)]
    [InlineData("2 1 1 5 7 3", "2 1 1 5 7 3", false)]
    [InlineData("0 0 0 0 0 0", "0 0 0 0 0 0", true)]
    public void The_one_that_is_worth_more_wins(string numbers, string others, bool wins)
    {
        var (one, other) = (Read(numbers), Read(others));
        Assert.Equal(wins, one.IsMostPriorityThen(other));
        Assert.False(one.IsMostPriorityThen(one));
        var factory = new MirelSaveMetaFactory();
        Assert.Equal(one, factory.CreateFromBytes(one.ToBytes()));
        Assert.Equal(one with { LevelsPassed = 0, Experience = 0 }, factory.CreateFromBytes(one.ToBytes()[..16]));
        Assert.Equal(factory.Null, factory.CreateFromBytes(one.ToBytes()[..12]));
    }

    [Fact]
    public void The_player_goes_on_where_another_device_has_stopped()
    {
        using (var first = Start())
        {
            Win(first, 5);
            Assert.True(Send());
        }
        File.Move(Run.Save.GetPaths.MainPath, Run.Save.GetPaths.MainPath + ".first");
        using (var second = Start(levels: 2))
        {
            Assert.Equal(5, SaveFacade.Match3.CompletedLevelsCount);
            Win(second, 6);
            Assert.True(Send());
        }
        Assert.Single(Directory.GetFiles(Storage.DataFolder, "save_replaced_*"));

        // The first one has gone further meanwhile. What the slot had is kept, once.
        for (int start = 0; start < 2; start++)
        {
            using var third = Start(levels: start == 0 ? 7 : 0);
            Assert.Equal(7, SaveFacade.Match3.CompletedLevelsCount);
            Assert.True(Run.Save.Save());
        }
        string other = Assert.Single(Directory.GetFiles(Storage.DataFolder, "save_replaced_*"), static path => !path.EndsWith("_1.db", StringComparison.Ordinal));
        File.Move(other, Run.Save.GetPaths.MainPath, overwrite: true);
        using (new Run())
            Assert.Equal(6, SaveFacade.Match3.CompletedLevelsCount);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void What_changes_while_a_save_is_on_its_way_follows_it(bool arrives)
    {
        using (var first = Start())
        {
            _ = new ConnectionFacade(new ConnectionSettings(), _slot, new MockRequestFactory(), new SignalBus());
            _slot.Late = new();
            Win(first, 1);
            SaveLoop.SaveTo(SaveFlags.Cloud);
            Win(first, 2);
            SaveLoop.SaveTo(SaveFlags.Cloud);
            Win(first, 3);
            Assert.Single(_slot.Late);
            _slot.Late.Dequeue()(arrives);
            _slot.Late.Dequeue()(true);
            Assert.Empty(_slot.Late);
            Assert.False(SendToCloudCommand.IsSaveToCloudInProgress);
        }
        File.Delete(Run.Save.GetPaths.MainPath);
        using (Start())
            Assert.Equal(3, SaveFacade.Match3.CompletedLevelsCount);
    }

    [Fact]
    public void Of_the_saves_that_gave_way_to_others_the_newest_twenty_stay()
    {
        foreach (string kind in (string[])["replaced", "damaged", "newer"])
        {
            for (int i = 1; i <= 25; i++)
            {
                string path = Path.Combine(Storage.DataFolder, $"save_{kind}_{i}.db");
                Directory.CreateDirectory(Storage.DataFolder);
                File.WriteAllText(path, "");
                File.SetLastWriteTimeUtc(path, DateTime.UtcNow.AddDays(i == 3 ? 1 : -i));
            }
        }
        using var run = new Run();
        Assert.True(Run.Save.SetAside(SetAsideReason.Replaced));
        int[] left = [.. Directory.GetFiles(Storage.DataFolder, "save_replaced_*").Select(static path => int.Parse(path.Split('_', '.')[^2])).Order()];
        Assert.Equal([.. Enumerable.Range(1, 19), 26], left);
        Assert.Equal(50, Directory.GetFiles(Storage.DataFolder, "save_*_*").Length - left.Length);
    }

    /// <summary>Both have read the slot at their start.</summary>
    [Theory]
    [InlineData(2, 6), InlineData(7, 7)]
    public void Of_two_devices_that_play_at_once_the_one_that_is_behind_does_not_replace_the_other(int levels, int best)
    {
        using (var other = Start(levels: 6))
            Assert.True(Send());
        byte[] others = _slot.Content!;
        File.Delete(Run.Save.GetPaths.MainPath);
        _slot.Content = null;
        using (var run = Start(levels: 1))
        {
            Assert.True(Send());
            Win(run, levels);
            _slot.Content = others;
            Assert.Equal(levels == best, Send());
            Assert.True(Run.Save.Save());
        }
        using (var run = Start())
        {
            Assert.Equal(best, SaveFacade.Match3.CompletedLevelsCount);
            Assert.Single(Kept);

            // Whoever was behind may overtake the other one later.
            _slot.Content = others;
            Win(run, 8);
            Assert.True(Send());
        }
    }

    /// <summary>Who has only cleared and repaired has won no level.</summary>
    [Fact]
    public void A_device_that_was_left_open_does_not_replace_an_evening_in_a_place()
    {
        using (Start(levels: 1))
        {
            SaveFacade.UserInfo.Exp = 50;
            Assert.True(Run.Save.Save());
            Assert.True(Send());
        }
        byte[] evening = _slot.Content!;
        File.Delete(Run.Save.GetPaths.MainPath);
        _slot.Content = null;
        using (var open = Start(levels: 1))
        {
            SaveFacade.UserInfo.Exp = 20;
            open.Pass(600_000);
            _slot.Content = evening;
            Assert.False(Send());
            Assert.True(Run.Save.Save());
        }
        using (Start())
            Assert.Equal(50, SaveFacade.UserInfo.Exp);
    }

    [Fact]
    public void A_save_that_arrives_without_an_answer_costs_nothing()
    {
        using (var run = Start(levels: 1))
        {
            _slot.LosesAnswers = true;
            byte[]? arrived = null;
            for (int levels = 2; levels < 6; levels++)
            {
                Win(run, levels);
                Assert.False(Send());
                // The third one is lost itself.
                _slot.Content = arrived = levels == 4 ? arrived : _slot.Content;
            }
            Assert.Empty(Kept);
        }
        using (var run = Start())
        {
            Assert.Empty(Kept);

            // The player goes on while the slot is read: the save that is sent has nothing of it.
            Win(run, 6);
            _slot.IsSilent = true;
            Assert.False(Send());
            Win(run, 7);
            SynchronousDateTime.Synchronize(SynchronousDateTime.UtcNow.AddSeconds(10));
            _slot.Answer();
            _slot.IsSilent = false;
        }
        using (Start())
            Assert.Equal(7, SaveFacade.Match3.CompletedLevelsCount);
    }

    [Fact]
    public void A_save_on_its_way_does_not_reach_the_slot_of_another_account()
    {
        using var run = Start(levels: 1);
        _slot.IsSilent = true;
        bool? isSent = null;
        CloudController.Instance.Save(Run.Save.GetPackedBytes()!, saved => isSent = saved);
        CloudController.ForgetSlot();
        _slot.Answer();
        Assert.Equal((false, null, false), (isSent, _slot.Content, CloudController.SuccessLoadFromCloud));
    }

    [Fact]
    public void A_gift_that_only_one_device_has_is_not_lost_with_its_save()
    {
        using (var first = Start())
        {
            SaveFacade.MiscInfo.Gifts.Add(new("for all devices", "", "", []));
            Win(first, 1);
            Assert.True(Send());
            SaveFacade.MiscInfo.Gifts.Add(new("only here", "", "", []));
            Win(first, 2);
        }
        string mine = Run.Save.GetPaths.MainPath;
        File.Move(mine, mine + ".first");
        using (var second = Start())
        {
            Assert.Equal("for all devices", Assert.Single(SaveFacade.MiscInfo.Gifts).HeaderLocalization);
            SaveFacade.MiscInfo.Gifts.Clear();
            Win(second, 6);
            Assert.True(Send());
        }
        File.Move(mine + ".first", mine, overwrite: true);
        using (Start())
        {
            Assert.Equal(6, SaveFacade.Match3.CompletedLevelsCount);
            Assert.Equal("only here", Assert.Single(SaveFacade.MiscInfo.Gifts).HeaderLocalization);
        }
    }

    [Fact]
    public void An_answer_that_comes_too_late_changes_nothing()
    {
        using (var first = Start())
        {
            Win(first, 5);
            Assert.True(Send());
        }
        File.Delete(Run.Save.GetPaths.MainPath);
        _slot.IsSilent = true;
        using var second = Start();
        _slot.Answer();
        Assert.Equal((0, false, false), (SaveFacade.Match3.CompletedLevelsCount, CloudController.SuccessLoadFromCloud, Send()));
    }

    [Fact]
    public void What_a_migration_has_taken_does_not_come_back_from_the_cloud()
    {
        using (var first = Start())
        {
            Win(first, 9);
            Assert.True(Send());
            SaveFacade.Match3.ResetCompletedLevelsByMigration();
            Win(first, 2);
        }
        using (Start())
            Assert.Equal(2, SaveFacade.Match3.CompletedLevelsCount);

        // A mended save is worth less than the one that lies in the cloud, too.
        byte[] mended = Run.Save.GetPackedBytes()!;
        using (var second = Start(levels: 7))
        {
            Assert.True(Send());
            Assert.True(new Kernova.ServerMessage.ServerMessageManager(null!, Run.Save).TryUpdateSave(mended));
            Assert.True(Run.Save.Save());
        }
        using (Start())
            Assert.Equal(2, SaveFacade.Match3.CompletedLevelsCount);

        // Whoever has gone further on another device goes on from there all the same.
        File.Delete(Run.Save.GetPaths.MainPath);
        using (var other = Start())
        {
            Win(other, 12);
            Assert.True(Send());
        }
        using (Start())
            Assert.Equal(12, SaveFacade.Match3.CompletedLevelsCount);
    }

    [Fact]
    public void A_damaged_copy_that_is_worth_more_is_neither_taken_nor_replaced()
    {
        using (var first = Start())
        {
            Win(first, 5);
            Assert.True(Send());
        }
        File.Delete(Run.Save.GetPaths.MainPath);
        byte[] damaged = _slot.Content!;
        damaged[damaged.AsSpan().IndexOf("match3.sav"u8) + 30] ^= 1;
        using (var second = Start())
        {
            Win(second, 1);
            Assert.False(Send());
        }
        using var later = Start(levels: 6);
        Assert.True(Send());
    }

    private static string[] Kept => Directory.GetFiles(Storage.DataFolder, "save_replaced_*");

    private static MirelSaveMetaData Read(string numbers)
    {
        int[] read = [.. numbers.Split(' ').Select(int.Parse)];
        return new(read[0], read[1], read[2], read[3], read[4], read[5]);
    }

    private static void Win(Run run, int levels)
    {
        for (int level = 1; level <= levels; level++)
            SaveFacade.Match3.AddCompletedLevel($"{level}");
        Assert.True(Run.Save.Save());
        run.Pass(1);
    }

    private static bool Send()
    {
        bool isSent = false;
        if (CloudController.SuccessLoadFromCloud)
            CloudController.Instance.Save(Run.Save.GetPackedBytes()!, saved => isSent = saved);
        return isSent;
    }

    /// <param name="levels">What the device has of its own.</param>
    private Run Start(int levels = 0)
    {
        var run = new Run(services =>
        {
            services.AddSingleton(new CloudSettings("autoSave", "cloud_save", 5, 180));
            services.AddSingleton<ICloud>(_slot);
            services.AddSingleton<ISaveCopy, CloudCopy>();
            services.AddSingleton<ISaveMetaFactory, MirelSaveMetaFactory>();
            CloudInstaller.InstallBindings(services);
        });
        if (levels > 0)
            Win(run, levels);
        run.Get<SignalBus>().Subscribe<UpdateFromCloudSignal>(static _ => Run.Save.ClearFirstSessionFlag());
        var cloud = CloudController.Instance;
        cloud.Load(data =>
        {
            if (data != cloud.EmptyData)
                cloud.TryUpdateSave(data);
        });
        if (_slot.IsSilent)
            cloud.StopWaiting();
        return run;
    }

    private sealed class Slot : ICloud, IInternetVerifier
    {
        public event Action<byte[]?>? Loaded;

        public event Action? Saved;

        public event Action<string?>? ErrorOccured;

        public byte[]? Content { get; set; }

        public bool IsSilent { get; set; }

        /// <summary>Saves arrive, and nobody hears of it.</summary>
        public bool LosesAnswers { get; set; }

        /// <summary>Answers wait in here, if it is there, for somebody to say whether the save has arrived.</summary>
        public Queue<Action<bool>>? Late { get; set; }

        public bool IsAvailable => true;

        public bool IsConnected => true;

        public bool WasInternetOnStartUp => true;

        public InternetErrorCode ErrorCode => InternetErrorCode.NoError;

        public void Load()
        {
            if (!IsSilent)
                Answer();
        }

        public void Answer() => Loaded?.Invoke(Content);

        public void Save(byte[] bytes)
        {
            if (Late is null)
                Take(bytes);
            else
                Late.Enqueue(arrives =>
                {
                    if (arrives)
                        Take(bytes);
                    else
                        ErrorOccured?.Invoke("The line is dead");
                });
        }

        public void ShowDeleteSaveUI(string title, uint count) => Content = null;

        public void CheckAsync(Action<InternetErrorCode>? callback = null) => callback?.Invoke(ErrorCode);

        private void Take(byte[] bytes)
        {
            Content = bytes;
            if (LosesAnswers)
                ErrorOccured?.Invoke(null);
            else
                Saved?.Invoke();
        }
    }
}
