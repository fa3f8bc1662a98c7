/*
 * Flies five crystals from the reward to the bank panel and raises the panel's count as they land.
 * InitWith adds up the crystals among the rewards, OnShow puts off Fly to the next frame, and each
 * landing calls OnCoinArrived. The window closes on the fifth landing or when its life time runs
 * out, whichever is first, and Close then calls the setup's OnFinish.
 */
using Match3;
using UI.Drop;
using UI.Setup.Receive;

namespace UI.Setup.Receive
{
    /// <summary>Nothing but the crystals of some rewards on their way. Set <see cref="FlyingItem.RewardCoinsStartUIPos"/> before.</summary>
    public sealed class FlyingReward(List<TokenReward> items, Action? onFinish) : AbstractWindow
    {
        public List<TokenReward> Items { get; } = items;

        public Action? OnFinish { get; } = onFinish;

        /// <summary>The next purchase can come before the crystals of the last one have landed.</summary>
        public override bool AllowMultipleWindows => true;

        public static FlyingReward Create(List<TokenReward> items, Action? onFinish) => new(items, onFinish);
    }
}

namespace UI
{
    /// <summary>It closes by itself; crystals that are still in the air then land all the same.</summary>
    public sealed class SectionFlyingReward : UIBaseWindow<FlyingReward>
    {
        private const int TotalFlyCoins = 5;
        /// <summary>
        /// Crystals start 0.2 seconds apart and fly for 1.2, so they land at about 1.2, 1.4, 1.6,
        /// 1.8 and 2 seconds; the last ones can land after the window has closed.
        /// </summary>
        private const float LifeTime = 1.6f;
        private const float PanelShowTime = 2;
        private const float FlyTime = 1.2f;
        private const float Interval = 0.2f;
        private const float DestroyDelay = 0.5f;

        private int _rewardCoinsCount;
        private int _currentCoinsCount;
        private int _arrivedFlyCoins;
        private float _lifeTime;
        private Action? _onFinish;
        private bool _hasFlown;
        private bool _isClosed;

        public override void InitWith(FlyingReward? setup)
        {
            base.InitWith(setup);
            (_lifeTime, _arrivedFlyCoins, _hasFlown, _isClosed) = (LifeTime, 0, false, false);
            _rewardCoinsCount = setup?.Items.Where(static reward => reward.Item == PortfolioManager.RESOURCES_CRYSTAL).Sum(static reward => reward.Value) ?? 0;
            _onFinish = setup?.OnFinish;
        }

        public override void OnShow()
        {
            base.OnShow();
            Loom.CallInNextFrame(Fly);
        }

        public override void Close()
        {
            if (_isClosed)
                return;
            // Set before anything else runs, because both the timer and the last landing call
            // Close, and _onFinish must be heard once per InitWith.
            _isClosed = true;
            base.Close();
            _onFinish?.Invoke();
        }

        protected override void OnFrame()
        {
            _lifeTime -= Time.RealDelta;
            if (_lifeTime < 0)
                Close();
        }

        private static FlyingItemConfig CoinFlyConfig(Vector2 start, Vector2 target)
        {
            // The bend lies to the left of the start without leaving the screen there: a start at
            // X = 300 bends at 150, one at 900 bends at 500.
            var middle = start.X < 400 ? new Vector2(start.X * 0.5f, start.Y - 200) : start + new Vector2(-400, -200);
            var flight = DropHelper.IconFlight(PortfolioManager.RESOURCES_CRYSTAL, FlyTime, [start, middle, target]);
            flight.DestroyDelaySeconds = DestroyDelay;
            return flight;
        }

        private void Fly()
        {
            // Without crystals nothing flies and the timer alone closes the window.
            if (_rewardCoinsCount == 0 || _hasFlown)
                return;
            _hasFlown = true;
            // The balance already contains the reward, so the count starts from what it was
            // before.
            _currentCoinsCount = PortfolioManager.Instance.CrystalsCount - _rewardCoinsCount;
            UIBankPanelController.ShowPanelForDrop(PanelShowTime);
            var target = DropHelper.PlaceOf(UIBankPanelController.Instance);
            AudioManager.PlaySound(M3SoundEnum.CoinAdd);
            DropHelper.FlyCount(_rewardCoinsCount, CoinFlyConfig(FlyingItem.RewardCoinsStartUIPos, target).WayPoints!, UIBankPanelController.Instance);
            for (int i = 0; i < TotalFlyCoins; i++)
            {
                var flight = CoinFlyConfig(FlyingItem.RewardCoinsStartUIPos, target);
                flight.FlyStartDelay = Interval * i;
                FlyingItem.Create(flight, OnCoinArrived);
            }
        }

        private void OnCoinArrived()
        {
            _arrivedFlyCoins++;
            // Multiplying before dividing keeps the last step exact: 12 crystals on top of 118
            // show as 120, 122, 125, 127 and 130.
            UIBankPanelController.Instance.ChargeCrystalsCountTo(_currentCoinsCount + _rewardCoinsCount * _arrivedFlyCoins / TotalFlyCoins);
            if (_arrivedFlyCoins == TotalFlyCoins)
                Close();
        }
    }
}
