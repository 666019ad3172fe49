namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles<Role_PetBoxInfoHandle.response>]
    public static MessageRouteArg? OnRolePetBoxInfo(SprotoTypeBase msg, long rid) => m_RoleLogic.OnRolePetBoxResponse(msg, rid);

    [Handles<Other_PetEffects.request>]
    public static MessageRouteArg? OnPetEffectsResponse(SprotoTypeBase msg, long rid) => Raise<Other_PetEffects.request>(msg);

    [Handles<Pet_PetInfo.request>]
    public static MessageRouteArg? OnPetInfoResponse(SprotoTypeBase msg, long rid) => m_PetLogic.OnPetInfoResponse(msg, rid);

    [Handles<Pet_GetPetDepotByPage.response>]
    public static MessageRouteArg? OnGetPetDepotByPageResponse(SprotoTypeBase msg, long rid) =>
        m_PetLogic.OnGetPetDepotByPageResponse(msg, rid);

    [Handles<NewPet_GetNewPetDepotInfo.response>]
    public static MessageRouteArg? OnGetNewPetDepotInfoResponse(SprotoTypeBase msg, long rid)
    {
        if (msg is NewPet_GetNewPetDepotInfo.response { isOK: true } depot)
            EventManager.GetNewPetDepotInfo.BroadcastMessage(rid, depot);
        return null;
    }

    [Handles<Pet_GetPetPublicDepotByPage.response>]
    public static MessageRouteArg? OnGetPetPublicDepotByPageResponse(SprotoTypeBase msg, long rid) =>
        m_PetLogic.OnGetPetPublicDepotByPageResponse(msg, rid);

    [Handles<Pet_PetReHeating.response>]
    public static MessageRouteArg? OnPetReHeatingResponse(SprotoTypeBase msg, long rid) => m_PetLogic.OnPetReHeatingResponse(msg, rid);

    [Handles<Pet_UpPetStar.response>]
    public static MessageRouteArg? UpPetStarResponse(SprotoTypeBase msg, long rid) => m_PetLogic.UpPetStarResponse(msg, rid);

    [Handles<Pet_DropPet.response>]
    public static MessageRouteArg? DropPetResponse(SprotoTypeBase msg, long rid) => m_PetLogic.DropPetResponse(msg, rid);

    [Handles<Pet_petUpStar.response>]
    public static MessageRouteArg? OnPetUpStarResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Pet_petUpStar.response>(msg, m => m.isOK, failTip: TextId.StarUpFailed);

    [Handles<Pet_NewPetDepotSave.response>]
    public static MessageRouteArg? OnNewPetDepotSaveResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Pet_NewPetDepotSave.response>(msg, m => m.isOK, failTip: TextId.MovingPetFailed);

    [Handles<NewPet_SavePetToNewDepot.response>]
    public static MessageRouteArg? OnSavePetToNewDepotResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_SavePetToNewDepot.response>(msg, m => m.isOK, failTip: TextId.MovingPetFailed);

    [Handles<Pet_NewPetDepotGet.response>]
    public static MessageRouteArg? OnNewPetDepotGetResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Pet_NewPetDepotGet.response>(msg, m => m.isOK, failTip: TextId.TakingPetFailed);

    [Handles<NewPet_GetPetFromNewDepot.response>]
    public static MessageRouteArg? OnGetPetFromNewDepotResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_GetPetFromNewDepot.response>(msg, m => m.isOK, failTip: TextId.TakingPetFailed);

    [Handles<NewRole_GetRolePet.response>]
    public static MessageRouteArg? OnGetPetInfoResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRole_GetRolePet.response>(msg, m => m.isOK, failTip: TextId.TryAgainLater);

    [Handles<Pet_newPetReHeating.response>]
    public static MessageRouteArg? OnNewPetReHeatingResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Pet_newPetReHeating.response>(msg, m => m.isOK, failTip: TextId.ReheatFailed);

    [Handles<Pet_NewPetAllegiance.response>]
    public static MessageRouteArg? OnNewPetAllegianceResponse(SprotoTypeBase msg, long rid) =>
        RaiseOrTip<Pet_NewPetAllegiance.response>(msg, m => m.isOK, m => m.ErrorTip, (1, TextId.LoyaltyIsHighest),
            (2, TextId.TooPoorForLoyalty), (3, TextId.TooPoorForPetDepot));

    [Handles<Pet_NewPetStudySkill.response>]
    public static MessageRouteArg? OnNewPetStudySkillResponse(SprotoTypeBase msg, long rid) =>
        RaiseOrTip<Pet_NewPetStudySkill.response>(msg, m => m.isOK, m => m.ErrorTip, (1, TextId.PetSkillsAreFull),
            (2, TextId.SkillNotLearnable));

    [Handles<Pet_NewPetDepotUnlock.response>]
    public static MessageRouteArg? OnNewPetDepotUnlockResponse(SprotoTypeBase msg, long rid) =>
        RaiseOrTip<Pet_NewPetDepotUnlock.response>(msg, m => m.isOK, m => m.ErrorTip, (1, TextId.TooPoorForPetDepot),
            (2, TextId.PetDepotHasAllPages));

    [Handles<Other_FastTransPet.response>]
    public static MessageRouteArg? OnFastTransPetResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Other_FastTransPet.response>(msg, m => m.isOK, failTip: TextId.PetRebirthFailed, doneTip: TextId.PetReborn);

    [Handles<Other_GetPetSkillFromItem.response>]
    public static MessageRouteArg? OnGetPetSkillFromItemResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Other_GetPetSkillFromItem.response>(msg, m => m.isOK, failTip: TextId.GettingSkillFailed);

    [Handles<NewPet_UsePetNewZf.response>]
    public static MessageRouteArg? OnUsePetNewZfResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_UsePetNewZf.response>(msg, m => m.isOK);

    [Handles<NewPet_DelPetNewZf.response>]
    public static MessageRouteArg? OnDelPetNewZfResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_DelPetNewZf.response>(msg, m => m.isOK);

    [Handles<NewPet_UnlockPetSkillPos.response>]
    public static MessageRouteArg? OnUnlockPetSkillPosResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_UnlockPetSkillPos.response>(msg, m => m.isOK);

    [Handles<PetCollect_GetPetCollectList.response>]
    public static MessageRouteArg? OnGetPetCollectList(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_GetPetCollectList.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<PetCollect_UploadPetCollect.response>]
    public static MessageRouteArg? OnUploadPetCollect(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_UploadPetCollect.response>(msg, m => m.isOK) : null;

    [Handles<PetCollect_UploadPetCollectFromDepot.response>]
    public static MessageRouteArg? OnUploadPetCollectFromDepot(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_UploadPetCollectFromDepot.response>(msg, m => m.isOK) : null;

    [Handles<PetCollect_GetPetPhotoList.response>]
    public static MessageRouteArg? OnGetPetPhotoList(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_GetPetPhotoList.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<PetCollect_UploadPetPhotoFromBag.response>]
    public static MessageRouteArg? OnUploadPetPhotoFromBag(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_UploadPetPhotoFromBag.response>(msg, m => m.isOK) : null;

    [Handles<PetCollect_UploadPetPhotoFromDepot.response>]
    public static MessageRouteArg? OnUploadPetPhotoFromDepot(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_UploadPetPhotoFromDepot.response>(msg, m => m.isOK) : null;

    [Handles<PetCollect_UploadPetPhotoFromCollect.response>]
    public static MessageRouteArg? OnUploadPetPhotoFromCollect(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_UploadPetPhotoFromCollect.response>(msg, m => m.isOK) : null;

    [Handles<PetCollect_ChangePetPhotoPos.response>]
    public static MessageRouteArg? OnChangePetPhotoPos(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_ChangePetPhotoPos.response>(msg, m => m.isOK) : null;

    [Handles<PetCollect_DeletePetPhoto.response>]
    public static MessageRouteArg? OnDeletePetPhoto(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_DeletePetPhoto.response>(msg, m => m.isOK) : null;

    [Handles<PetCollect_GetPetCollectReward.response>]
    public static MessageRouteArg? OnGetPetCollectReward(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_GetPetCollectReward.response>(msg, m => m.isOK) : null;

    [Handles<PetCollect_GetPetCollectRewardList.response>]
    public static MessageRouteArg? OnGetPetCollectRewardList(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_GetPetCollectRewardList.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<PetCollect_CleanPetCollectInfo.response>]
    public static MessageRouteArg? OnCleanPetCollectInfo(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_CleanPetCollectInfo.response>(msg, m => m.isOK) : null;

    [Handles<PetCollect_AddPhotoName.response>]
    public static MessageRouteArg? OnAddPhotoName(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<PetCollect_AddPhotoName.response>(msg, m => m.isOK) : null;

    [Handles<NewPet_ChangePetSkillPos.response>]
    public static MessageRouteArg? SendChangePetSkillPos(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_ChangePetSkillPos.response>(msg, m => m.isOK);

    [Handles<NewPet_MMWatchSceneFly.response>]
    public static MessageRouteArg? SendMMWatchSceneFly(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_MMWatchSceneFly.response>(msg, m => m.isOK);

    [Handles<NewPet_MMWatchSceneFlyOver.response>]
    public static MessageRouteArg? SendMMWatchSceneFlyOver(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_MMWatchSceneFlyOver.response>(msg, m => m.isOK);

    [Handles<NewPet_petRandAttrGetRecord.response>]
    public static MessageRouteArg? SendpetRandAttrGetRecord(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_petRandAttrGetRecord.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<NewPet_petRandAttrCale.response>]
    public static MessageRouteArg? SendpetRandAttrCale(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_petRandAttrCale.response>(msg, m => m.isOK);

    [Handles<NewPet_petRandAttrSet.response>]
    public static MessageRouteArg? SendpetRandAttrSet(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_petRandAttrSet.response>(msg, m => m.isOK);

    [Handles<NewPet_OneKeyMMWatch.response>]
    public static MessageRouteArg? SendOneKeyMMWatch(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_OneKeyMMWatch.response>(msg, m => m.isOK);

    [Handles<NewPet_GetPetRecycleInfo.response>]
    public static MessageRouteArg? SendGetPetRecycleInfo(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_GetPetRecycleInfo.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<NewPet_GetPetFromRecycle.response>]
    public static MessageRouteArg? SendGetPetFromRecycle(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewPet_GetPetFromRecycle.response>(msg, m => m.isOK);

    [Handles<NewPet_AddEggGrow.response>]
    public static MessageRouteArg? SendAddEggGrow(SprotoTypeBase msg, long rid) => RaiseIfOK<NewPet_AddEggGrow.response>(msg, m => m.isOK);

    [Handles<NewPet_AddEggTime.response>]
    public static MessageRouteArg? SendAddEggTime(SprotoTypeBase msg, long rid) => RaiseIfOK<NewPet_AddEggTime.response>(msg, m => m.isOK);

    /// <summary>An offer for another role would change the aura of this role's pet.</summary>
    [Handles<NewPet_SendRandAruaRequest.request>]
    public static MessageRouteArg? SendRandAruaRequest(SprotoTypeBase msg, long rid)
    {
        var offer = (NewPet_SendRandAruaRequest.request)msg;
        if (IsCurrent(rid) && StateMachine.Instance.CurrentState is Gaming
            && Singleton<Role>.Instance.petInfos.TryGetValue(offer.petIndex, out var pet))
            OfferAura(offer, pet);

        return null;
    }

    [Handles<PetSkin_GetUsePetSkinInfo.response>]
    public static MessageRouteArg? OnPetSkinGetUsePetSkinInfo(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<PetSkin_GetUsePetSkinInfo.response>(msg, m => m.isOK);

    [Handles<Other_ExChangeMMItem.response>]
    public static MessageRouteArg? OnExChangeMMItem(SprotoTypeBase msg, long rid) => IsCurrent(rid)
        ? RaiseIfOK<Other_ExChangeMMItem.response>(msg, m => m.isOK, failTip: TextId.ExchangeFailed, doneTip: TextId.ExchangeDone) : null;

    [Handles<Other_eatMMItem.response>]
    public static MessageRouteArg? OneatMMItem(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Other_eatMMItem.response>(msg, m => m.isOK);
}
