using System.Buffers;
using System.Reflection;
using Events;
using Kernova.Analytics;
using Kernova.Configs.Packed;
using Kernova.Utils.Math;
using Match3;
using Match3.Infrastructure;
using MessagePack;
using Mirel.Economy;
using Mirel.LiveOps;
using Mirel.Location.Config;
using Mirel.Quests;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Offers;

namespace Config.Tests;

/// <summary>Packed records are files: a member keeps its place for ever.</summary>
public sealed class LayoutTests : IDisposable
{
    /// <summary>Each packed class with its members in their order; '-' is a place that nobody has.</summary>
    private const string Layouts = """
        CacheToken: Messages LastTimeStamp SessionNumber
        CheckedItem: Item OperatorType
        ConfigLevelsOrder: QuestLines EndLevelsMessageData
        ConfigMatch3: Lives LevelReward BoosterUnlockActivationEvents AddMoves UseSingleButton VisualConfigName UseBoardFade UseWallpapersLoadingScreen ShowIlvieOnStart UseLevelsCache NonCachedLevels - BoosterLockedText
        JConfigAudio: IntroComix GlobalMap Location Congratulation LevelUp QuestLineAutoStart AdsStart AdsReward DefaultM3
        JConfigBalance: Recipes
        JConfigBankOffers: BankOffers
        JConfigDailyBonusForRetention: Active Description Days ActivationEventsList CompletionEventsList RestoreAvail ShowAtFirstSession ShowOnLocation IsNoButton NextRewardHour
        JConfigEventTemplates: Events
        JConfigGlobalQuestLine: BornList Cleanup Messages Congratulation HasExpirePositionPriority Description StartWarning Lib PricePerDay Quantity RewardList Title Tooltip Waypoints Tags Ribbon QuestsCount ActivationEventsList DailyLists Location
        JConfigGlobalQuestsInfo: MainLines SideLines SpecialLines DailyLines MakeAutoSideQuestLineOffer IsRewardWindowAllowed QuestLineAutoStartDelay SlotConfig NavigationCategories
        JConfigItemsMapping: Map Message
        JConfigLoading: LoadingImages Tips DefaultProgressBar InitScreen CustomScreens
        JConfigLoadingScreenTips: Tips
        JConfigLocation: ObjectsList FloorsList TopFloorsList FOWDecorList Size Tooltip Background Refresh ShowTaskCompletedMessages Zoom
        JConfigMonetizationQuests: MainLines SideLines
        JConfigNotifications: Limit SideQuests FirstSideQuest Chest Craft M3Lives Custom DailyBonus Offers
        JConfigQuest: BornList Comment Congratulation Description Lib RewardList TaskList Title Tooltip IsMonetization Duration FinishWithCutScene FinishesQuestline Location
        JConfigRecipesBySegment: BinaryDictionaryRecipes SelfName
        JConfigResource: Lib Title Description ResourceType Condition
        JConfigTiledLevel: Width Height Layers Properties Tilesets Tiles
        JConfigUIPrefabsCollection: Bundles ArtBundles
        JConfigUserSegment: Segments
        JConfigWindowSetups: OnTop Preload MaxCachedWindows
        JNavigationCategory: NameKey Priority Tags Statuses ActivationEventsList Limit
        LevelLayerToken: Name Data
        LevelPropertiesToken: MovesCount MaxCollectibles CoinsWeight CoinsMoreThanTarget CoinsSpawnLives Gems GemsWeight LanternsHits Target1 Target2 BoostersPriority Music Background Hat1 Hat2 Hat3 Hat4 GateKeysWeight GatesLocks
        LevelTilesetToken: FirstTileGlobalID Tiles
        MainlineQuestlineFix: QuestlinesToComplete
        MessageVO: Type Params Url CountReplays
        PackedConfigMetaData: Offset Length PackId
        PackedConfigsIndex: MetaData
        QuestlinesCompletionRules: NewName OldNames AbTests StartM3Level Message
        SaveMigrationConfig: SkipMainlineFromVersions FixMainlineClusters StartM3LevelAfterMigration QuestlinesMigrationVersion QuestlinesMigrationRules ClosedABTests
        StartSettingsConfig: InitQuestLine InitLocation StartItems
        TileToken: ImageName
        TokeLives: MaxCount RestoreTimeInSeconds RestoreCost
        TokenActivationEvent: Event Item Location Value EndValue OriginalValue Operator
        TokenAddMoves: Count Price AdditionalRewards
        TokenAndListEvents: AndList
        TokenAvailability: Start End DirectEvent KeyItem
        TokenBankLabel: Text Skin
        TokenBankOffer: TitleId DescriptionId Icon Priority IsSpecial Effect ActivationEvents CompletionEvents Delay Duration IdleTime LotsInfo BonusId BankWindow
        TokenBankOfferLotInfo: Icon Multiplicator
        TokenBundleInfo: Bundle Hash Crc Dependencies IsUpdate PreloadPriority
        TokenCraftObjectCondition: Craft Shop Find PlaceToFind Item FindDescriptionKey
        TokenCustomNotificationItem: Text StartDate EndDate RepeatTime Limit
        TokenDailyBonusForRetentionDay: ID Title RewardList RewardIcon RewardValue RestorePrice
        TokenDailyQuestsList: ActivationEventsList Quests
        TokenDropGroup: Item Value Chance GroupList ItemList
        TokenDropGroupWithIcon: Item Value Chance GroupList ItemList icon back_icon
        TokenDropItemChance: Item Value Chance
        TokenEndLevelsMessage: Header Description Image
        TokenEventGroup: ActivationEventsList ClosureEventsList
        TokenEventSegment: Traffic Campaign Region
        TokenGlobalQuestLib: Foto Icon WaitIcon LabelIcon Person
        TokenItemWithCount: Item Value
        TokenLevelOrder: LevelName IsHardLevel LastShown
        TokenLevelReward: UsualLevelCoins HardLevelCoins LoseLevelEnergy UsualLevelEnergy HardLevelEnergy
        TokenLib: Icon BackIcon NewsIcon Object
        TokenLibObject: Id Swf
        TokenLibPerson: Id Swf Scale Visible PersonOffset Offcet
        TokenLibResource: Icon BackIcon Packs
        TokenLibVisual: Id Swf Position
        TokenLoadingScreenSelection: Locations Questlines Screen
        TokenLoadingScreenTip: ImageName OpeningLevel
        TokenLoadingScreenVisual: Images Tips ProgressBar SwitchTipsSeconds UseDefaultTips House
        TokenLocationBackground: Uniform
        TokenLocationObject: Path Position Flip
        TokenMigrationMessage: Header Description Image Rewards
        TokenNotEvent: Not
        TokenNotificationItem: Time Sound Picture Texts Priority IsUnlimited
        TokenOrListEvents: OrList
        TokenPriceCurrency: Item Value Type
        TokenProgressBar: CustomName HtmlFormatColor
        TokenProlongParams: Duration Price
        TokenQuestLib: Icon Visual
        TokenQuestLine: Item QuestPriority ShowStartTime ShowEndTime Duration Prolong ActivationEventsList IsReadyForRelease NextQuestline
        TokenQuestLineMessages: Error Complete Expire
        TokenQuestLineRibbon: Active Title HtmlStringColor HtmlStringOutlineColor
        TokenQuestLineWaypoint: Location Icon Position IntervalsList ActivationEventsList ClosureEventsList Title
        TokenQuestPanelConfig: Main Side Special Daily
        TokenQuestlineCleanup: Inventory Locations Quests
        TokenRecipeForPack: Recipe Enchance Availability Unlock Time isDiscountActive
        TokenReward: Item Value
        TokenSegmentAndDifficulty: Segment Difficulty
        TokenSegmentInfo: Segment Difficulty Parameters
        TokenSlotConfig: Limit AutoStartCount
        TokenStateMessage: Error Done
        TokenStateMessageBase: Title TextKey
        TokenTask: Description DispatchList EventList Icon Id Tooltip Name RequiredTasksExpression Target CompleteObject Stages
        TokenTaskDispatch: Event Item Value
        TokenTaskTargetItem: Item
        TokenTemplateEvent: Template
        TokenTimeChartPrice: Price TimeRange
        """;

    /// <summary>Where the text has other names or another form.</summary>
    private static readonly Dictionary<string, string> TextNames = new()
    {
        [nameof(TokenTask.EventList)] = "events",
        [nameof(TokenLevelOrder.LevelName)] = "level",
        [nameof(TokenLevelOrder.IsHardLevel)] = "hard",
        [nameof(TokenLevelOrder.LastShown)] = "last",
        [nameof(JConfigRecipesBySegment.BinaryDictionaryRecipes)] = "recipes",
        [nameof(JConfigRecipesBySegment.SelfName)] = "self",
        [nameof(LevelPropertiesToken.MovesCount)] = "moves",
        [nameof(LevelPropertiesToken.MaxCollectibles)] = "max_books_on_board",
        [nameof(LevelPropertiesToken.CoinsWeight)] = "coins_weight",
        [nameof(LevelPropertiesToken.CoinsMoreThanTarget)] = "coins_more_than_target",
        [nameof(LevelPropertiesToken.CoinsSpawnLives)] = "coins_spawn_lives",
    };

    /// <summary>Indexes are written as short texts, and reports never as text.</summary>
    private static readonly Type[] OwnTexts =
        [typeof(PackedConfigsIndex), typeof(PackedConfigMetaData), typeof(CacheToken), typeof(MessageVO)];

    private readonly Store _store = new();

    public void Dispose() => _store.Dispose();

    [Fact]
    public void Records_keep_their_layout_and_read_the_same_from_both_forms()
    {
        var classes = typeof(ConfigManager).Assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsDefined(typeof(MessagePackObjectAttribute), inherit: false)).ToList();
        string found = string.Join('\n', classes.Select(static type => $"{type.Name}: {string.Join(' ', MembersOf(type).Select(static member => member?.Name ?? "-"))}").Order(StringComparer.Ordinal));
        Assert.Equal(Layouts, found);
        foreach (var type in classes)
        {
            var sample = new Sample(type);
            string packed = MessagePackSerializer.ConvertToJson(sample.Packed);
            Assert.Equal((type.Name, packed), (type.Name, Repack(type, MessagePackSerializer.Deserialize(type, sample.Packed))));
            if (!OwnTexts.Contains(type))
                Assert.Equal((type.Name, packed), (type.Name, Repack(type, sample.Json.ToObject(type))));
        }
    }

    [Theory]
    [InlineData(typeof(TokenActivationEvent), """["Level","5","here"]""", """["Level","5","here",0,0,0,null]""")]
    [InlineData(typeof(TokenTaskDispatch), """["Level"]""", """["Level",null,0]""")]
    [InlineData(typeof(TokeLives), "[7]", "[7,0,0]")]
    [InlineData(typeof(TokenRecipeForPack), "[]", "[null,null,null,null,0,false]")]
    [InlineData(typeof(TokenDailyBonusForRetentionDay), "[]", """["","",[],null,0,0]""")]
    [InlineData(typeof(JConfigDailyBonusForRetention), "[true]", """[true,"",[],[],[],false,false,false,false,0]""")]
    [InlineData(typeof(JConfigLocation), "[null]", "[[],[],[],[],null,null,null,0,false,0]")]
    [InlineData(typeof(TokenLevelOrder), """["12",true,false,{"newer":[1,{}]}]""", """["12",true,false]""")]
    [InlineData(typeof(TokenBankOfferLotInfo), """["icon"]""", """["icon",null]""")]
    [InlineData(typeof(TokenAddMoves), "[1,2]", "[1,2,null]")]
    [InlineData(typeof(JNavigationCategory), """["a",1,null,null,null]""", """["a",1,null,null,null,null]""")]
    [InlineData(typeof(TokenEvent), """[9,["unknown"]]""", "null")]
    [InlineData(typeof(ConfigMatch3), """[null,null,null,null,true,null,true,true,true,true,["4"],{"old":1},{}]""",
        """[[5,300,1],[10,50,0,0,0],null,null,true,null,true,true,true,true,["4"],null,{}]""")]
    public void Records_of_other_versions_can_be_read(Type type, string packed, string expected) =>
        Assert.Equal(expected, Repack(type, MessagePackSerializer.Deserialize(type, MessagePackSerializer.ConvertFromJson(packed))));

    [Fact]
    public void Packed_records_have_these_bytes()
    {
        Check("93A16105CA3F000000", new TokenDropItemChance("a", 5, 0.5f));
        Check("93A23132C3C2", new TokenLevelOrder("12", isHardLevel: true));
        Check("920591920397A141C0C0CD012CFBCD012CC0", new TokenNotEvent { Not = new TokenActivationEvent { Event = "A", Value = 300, EndValue = -5 } });
        Check("C0", new TokenStateDispatch { Event = "A" });
        Check("9195C001CA3F80000090C0", new List<TokenDropGroup> { new TokenDropGroupWithIcon(null, 1, 1, null, null, null, null) });
        Check("96A14101C0C0C0C0", new JNavigationCategory { NameKey = "A", Priority = 1 });
        Assert.StartsWith("DC0014", Convert.ToHexString(MessagePackSerializer.Serialize(new JConfigGlobalQuestLine())));
        var error = Assert.Throws<MessagePackSerializationException>(static () => MessagePackSerializer.Deserialize<TokenEvent>(new byte[] { 0x93, 3, 0xC0, 0xC0 }));
        Assert.Contains("Invalid Union data was detected. Type:global::Events.TokenEvent", error.ToString());

        static void Check<T>(string bytes, T record) => Assert.Equal(bytes, Convert.ToHexString(record is TokenEvent condition
            ? MessagePackSerializer.Serialize(condition)
            : MessagePackSerializer.Serialize(record)));
    }

    private static string Repack(Type type, object? record) => MessagePackSerializer.ConvertToJson(MessagePackSerializer.Serialize(type, record));

    private static PropertyInfo?[] MembersOf(Type type)
    {
        var members = type.GetProperties().Where(static member => member.IsDefined(typeof(KeyAttribute)))
            .ToDictionary(static member => member.GetCustomAttribute<KeyAttribute>()!.IntKey!.Value);
        return [.. Enumerable.Range(0, members.Keys.Max() + 1).Select(members.GetValueOrDefault)];
    }

    /// <summary>A record in both forms, in which every member holds something of its own.</summary>
    private sealed class Sample
    {
        private int _count;

        public Sample(Type type)
        {
            var buffer = new ArrayBufferWriter<byte>();
            var writer = new MessagePackWriter(buffer);
            Json = Write(ref writer, type);
            writer.Flush();
            Packed = buffer.WrittenSpan.ToArray();
        }

        public byte[] Packed { get; }

        public JToken Json { get; }

        private JToken Write(ref MessagePackWriter writer, Type type)
        {
            type = Nullable.GetUnderlyingType(type) ?? type;
            _count++;
            if (type == typeof(string))
            {
                string text = $"#{_count:D6}";
                writer.Write(text);
                return text;
            }
            if (type == typeof(bool))
            {
                writer.Write(true);
                return true;
            }
            if (type == typeof(float))
            {
                writer.Write(_count + 0.5f);
                return _count + 0.5f;
            }
            if (type.IsEnum)
            {
                writer.Write(1);
                return Enum.GetName(type, 1);
            }
            if (type.IsPrimitive)
            {
                // Some have a small maximum.
                int number = _count % 3 + 1;
                writer.Write(number);
                return number;
            }
            if (type == typeof(Vector2IntSys))
            {
                writer.WriteArrayHeader(2);
                return new JObject { ["X"] = Write(ref writer, typeof(int)), ["Y"] = Write(ref writer, typeof(int)) };
            }
            if (type == typeof(TokenEvent))
            {
                writer.WriteArrayHeader(2);
                writer.Write(3);
                return Write(ref writer, typeof(TokenActivationEvent));
            }
            if (type.IsArray || type.GetGenericArguments().Length == 1)
            {
                writer.WriteArrayHeader(1);
                return new JArray(Write(ref writer, type.GetElementType() ?? type.GetGenericArguments()[0]));
            }
            if (type.GetGenericArguments() is [var key, var entry])
            {
                writer.WriteMapHeader(1);
                string name = (string)Write(ref writer, key)!;
                return new JObject { [name] = Write(ref writer, entry) };
            }

            var members = MembersOf(type);
            var record = new JObject();
            writer.WriteArrayHeader(members.Length);
            foreach (var member in members)
            {
                // What these say is taken in by other members while the record is made.
                if (member is null or { Name: nameof(TokenTask.CompleteObject) or nameof(JConfigTiledLevel.Tilesets) })
                {
                    writer.WriteNil();
                    continue;
                }
                var value = Write(ref writer, member.PropertyType);
                bool isPair = member.PropertyType == typeof(Vector2IntSys) && member.IsDefined(typeof(JsonConverterAttribute));
                record[member.GetCustomAttribute<JsonPropertyAttribute>()?.PropertyName ?? TextNames.GetValueOrDefault(member.Name, member.Name)] = isPair ? new JArray(value.Values()) : value;
            }
            return record;
        }
    }
}
