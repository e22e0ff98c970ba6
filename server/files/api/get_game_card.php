[
    {"pc_id": "rh_coins_1", "pc_name": "Handful of coins", "pc_point": "10000000", "pc_type": "2", "pc_flag": "0",
     "pc_credit_rate": "10", "pcc_price_cfg": "USD:1.99|EUR:1.89", "pcc_memo": "0%", "pc_free_point": 0, "pc_selected": "0"},
    {"pc_id": "rh_coins_2", "pc_name": "Chest of coins", "pc_point": "60000000", "pc_type": "2", "pc_flag": "2",
     "pc_credit_rate": "50", "pcc_price_cfg": "USD:9.99|EUR:9.49", "pcc_memo": "20% more", "pc_free_point": 0, "pc_selected": "1"},
    {"pc_id": "rh_gems_1", "pc_name": "Pouch of gems", "pc_point": "50", "pc_type": "1", "pc_flag": "0",
     "pc_credit_rate": "10", "pcc_price_cfg": "USD:1.99|EUR:1.89", "pcc_memo": "0%", "pc_free_point": 0, "pc_selected": "1"}
]
