{"errCode": 0, "errStr": "", "result": {"pc_id": "rh_coins_2", "rate": "1.5"}}
